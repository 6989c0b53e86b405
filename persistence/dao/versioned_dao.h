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

// Whether any save of this run could not be written.
bool HasSaveFailed();
// Whether the game goes on without the player's progress, which couldn't be read but may be sound.
bool IsProgressLeftUnread();
void IsProgressLeftUnread(bool value);

// All of a versioned file that does not depend on the record. Log lines name the owner's class.
class VersionedFile {
 public:
  VersionedFile(std::string fileName, const IAppVersionService& appVersionService,
                std::vector<DaoMigrator> migrators);
  ~VersionedFile() { FinishSave(); }

  const std::string& FileName() const { return _storage.FileName(); }
  bool Exists();
  bool IsUnreadable() const { return _storage.IsUnreadable(); }
  void Save(const std::type_info& owner, const std::function<std::span<const uint8_t>()>& encode);
  // Logs it when the last save has failed meanwhile.
  void CheckSave();
  void Load(const std::type_info& owner,
            const std::function<void(std::span<const uint8_t> payload)>& decode);
  void Remove();

 private:
  void FinishSave();
  void LogFailure(const std::function<void()>& step) const;

  const IAppVersionService& _appVersionService;
  std::vector<DaoMigrator> _migrators;
  // Of the last save.
  ByteWriter _envelope;
  size_t _payloadSize = 0;
  const std::type_info* _owner = nullptr;
  BytesStorageDao _storage;
};

template <class TState, template <class> class Converter = KelvaneConverter>
class AVersionedDao : public IDao<TState> {
 public:
  const std::string& FileName() const override { return _file.FileName(); }
  bool Exists() override { return _file.Exists(); }
  void Save(const TState& value) override {
    _file.Save(typeid(*this), [&] { return _converter.ToBytes(value); });
  }
  void CheckSave() { _file.CheckSave(); }
  // See BytesStorageDao.
  bool IsUnreadable() const { return _file.IsUnreadable(); }
  TState Load() override {
    TState state;
    _file.Load(typeid(*this), [&](auto payload) { state = _converter.FromBytes(payload); });
    return state;
  }
  void Remove() override { _file.Remove(); }

 protected:
  AVersionedDao(std::string fileName, const IAppVersionService& appVersionService,
                std::vector<DaoMigrator> migrators = {})
      : _file(std::move(fileName), appVersionService, std::move(migrators)) {}

 private:
  VersionedFile _file;
  Converter<TState> _converter;
};

}  // namespace persistence
