// A saved record in a file that knows which version wrote it.
#pragma once

#include <functional>
#include <span>
#include <string>
#include <typeinfo>
#include <vector>

#include "persistence/dao/app_version_service.h"
#include "persistence/dao/bytes_storage_dao.h"
#include "persistence/dao/converters.h"
#include "persistence/dao/dao.h"

namespace persistence {

// Rewrites the payload of files that were written before its version.
struct DaoMigrator {
  persistence::Version Version;
  std::function<std::vector<uint8_t>(std::span<const uint8_t> payload)> Migrate;
};

// All of a versioned file that does not depend on the record. Log lines name the owner's class.
class VersionedFile {
 public:
  VersionedFile(std::string fileName, const IAppVersionService& appVersionService,
                std::vector<DaoMigrator> migrators);

  void Save(const std::type_info& owner, const std::function<std::span<const uint8_t>()>& encode);
  void Load(const std::type_info& owner,
            const std::function<void(std::span<const uint8_t> payload)>& decode);
  BytesStorageDao& Storage() { return _storage; }
  const BytesStorageDao& Storage() const { return _storage; }

 private:
  BytesStorageDao _storage;
  const IAppVersionService& _appVersionService;
  std::vector<DaoMigrator> _migrators;
  ByteWriter _envelope;
};

template <class TState, template <class> class Converter = KelvaneConverter>
class AVersionedDao : public IDao<TState> {
 public:
  const std::string& FileName() const override { return _file.Storage().FileName(); }
  bool Exists() const override { return _file.Storage().Exists(); }
  void Save(const TState& value) override {
    _file.Save(typeid(*this), [&] { return _converter.ToBytes(value); });
  }
  TState Load() override {
    TState state;
    _file.Load(typeid(*this), [&](auto payload) { state = _converter.FromBytes(payload); });
    return state;
  }
  void Remove() override { _file.Storage().Remove(); }

 protected:
  AVersionedDao(std::string fileName, const IAppVersionService& appVersionService,
                std::vector<DaoMigrator> migrators = {})
      : _file(std::move(fileName), appVersionService, std::move(migrators)) {}

 private:
  VersionedFile _file;
  Converter<TState> _converter;
};

}  // namespace persistence
