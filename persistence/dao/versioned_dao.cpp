/*
 * Wraps a record's encoded payload in a versioned envelope and passes it to the storage, which
 * writes it in the background. A save can therefore fail after Save has returned; the failure
 * surfaces at the next check, save, load or removal, where it is logged and noted in flags shared
 * through the application. Loading unwraps the envelope, brings an old payload up to date step by
 * step, decodes it and saves the migrated form.
 */
#include "persistence/dao/versioned_dao.h"

#include <system_error>

#include "engine/application.h"
#include "engine/log.h"
#include "persistence/dao/versioned_bytes.h"
#include "persistence/serializer/bytes.h"

namespace persistence {
namespace {

struct SaveTroubles {
  bool hasSaveFailed = false, isProgressLeftUnread = false;
};

SaveTroubles& Troubles() {
  return engine::Application::Current().Module<SaveTroubles>();
}

// The last saves may end after the application.
void NoteFailedSave() {
  if (engine::Application::Exists()) Troubles().hasSaveFailed = true;
}

}  // namespace

bool HasSaveFailed() {
  return Troubles().hasSaveFailed;
}
bool IsProgressLeftUnread() {
  return Troubles().isProgressLeftUnread;
}
void IsProgressLeftUnread(bool value) {
  Troubles().isProgressLeftUnread = value;
}

VersionedFile::VersionedFile(std::string fileName, const IAppVersionService& appVersionService,
                             std::vector<DaoMigrator> migrators)
    : _appVersionService(appVersionService),
      _migrators(std::move(migrators)),
      _storage(std::move(fileName)) {
  // Load applies the migrators from first to last, so they must ascend by version; those of equal
  // version keep the order they were given in.
  std::ranges::stable_sort(_migrators, {}, &DaoMigrator::Version);
}

bool VersionedFile::Exists() {
  FinishSave();
  return _storage.Exists();
}

void VersionedFile::Remove() {
  FinishSave();
  _storage.Remove();
}

void VersionedFile::Save(const std::type_info& owner,
                         const std::function<std::span<const uint8_t>()>& encode) {
  // Before _owner and _payloadSize change, so that a failure of the previous save is logged with
  // its own details.
  CheckSave();
  _owner = &owner;
  // Encoding runs inside as well, so a record that can't be encoded is logged, not thrown, and
  // nothing is handed to the storage.
  LogFailure([&] {
    const std::span<const uint8_t> payload = encode();
    _payloadSize = payload.size();
    // The checksum covers everything in the writer, so the envelope has to start at its beginning.
    _envelope.SeekZero();
    VersionedBytes{_appVersionService.Version(), payload}.Write(_envelope);
    _storage.Save(AsText(_envelope.AsSpan()));
  });
}

void VersionedFile::CheckSave() {
  LogFailure([&] { _storage.CheckSaves(); });
}

void VersionedFile::FinishSave() {
  LogFailure([&] { _storage.Finish(); });
}

// Keeps exceptions derived from std::exception from the callers, among them the destructor. It
// reads _owner, which is null until the first Save; a step may only fail once that is set.
void VersionedFile::LogFailure(const std::function<void()>& step) const {
  try {
    step();
  } catch (const std::system_error& error) {
    // File system errors arrive here, as they derive from std::system_error; the line then tells
    // the file and the payload's size.
    NoteFailedSave();
    engine::LogError(engine::Format("[{0}] Save f: {1} s: {2}B complete with {3}",
                                    engine::TypeName(*_owner), _storage.FileName(), _payloadSize,
                                    error.what()));
  } catch (const std::exception& exception) {
    NoteFailedSave();
    engine::LogError(engine::Format("[{0}] {1}", engine::TypeName(*_owner), exception.what()));
  }
}

void VersionedFile::Load(const std::type_info& owner,
                         const std::function<void(std::span<const uint8_t>)>& decode) {
  FinishSave();
  if (!_storage.Exists()) {
    throw std::runtime_error(engine::Format(
        "[{0}] Cannot load saved data from file, file does not exists.", engine::TypeName(owner)));
  }
  std::vector<uint8_t> migrated;
  // May run twice, for the file and then for its backup. Whatever is thrown in here, by the
  // envelope, a migrator or the decoder, makes the storage count that copy as damaged.
  const bool loaded = _storage.Load([&](std::string_view text) {
    VersionedBytes file = VersionedBytes::Read(AsBytes(text));
    // The first copy may have been migrated before its decoding failed; its payload must not be
    // saved in place of the backup's.
    migrated.clear();
    for (const DaoMigrator& migrator : _migrators) {
      // A file of 1.2.0 skips a migrator for 1.1 and runs those for 1.3 and 2.0. One for 1.3
      // leaves a file of 1.3.0 alone, since an absent part is below 0.
      if (migrator.Version <= file.Version) continue;
      migrated = migrator.Migrate(file.Data);
      // Data only points to the bytes, so migrated has to outlive the decoding and the save below.
      file.Data = migrated;
    }
    decode(file.Data);
  });
  if (!loaded) {
    throw std::runtime_error(engine::Format(
        "[{0}] Cannot load file because {1}.", engine::TypeName(owner),
        _storage.IsUnreadable() ? "it can't be read, and so it stays" : "data is corrupted"));
  }
  // So that the next start finds a file of this version.
  if (!migrated.empty()) Save(owner, [&] { return std::span<const uint8_t>(migrated); });
}

}  // namespace persistence
