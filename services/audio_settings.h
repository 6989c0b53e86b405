// Whether the player wants to hear music and sounds.
#pragma once

#include "persistence/dao/versioned_dao.h"
#include "persistence/states/state.h"

namespace services {

struct AudioSettingsVo {
  bool musicMute = false;
  bool sfxMute = false;

  template <class V>
  void Fields(V& v) {
    v("musicMute", musicMute), v("sfxMute", sfxMute);
  }
};

class AudioSettingsDao final
    : public persistence::AVersionedDao<AudioSettingsVo, persistence::EngineJsonByteConverter> {
 public:
  explicit AudioSettingsDao(const persistence::IAppVersionService& appVersionService)
      : AVersionedDao("audio-settings.data", appVersionService) {}
};

// Mutes the sounds as it was left. A change is only remembered: who makes it mutes them, too.
class AudioSettingsState final : public persistence::AState<AudioSettingsVo> {
 public:
  explicit AudioSettingsState(AudioSettingsDao& dao) : AState(dao) {}

  bool MusicMute() const { return StateVo.musicMute; }
  void MusicMute(bool value) { Change(StateVo.musicMute, value); }
  bool SfxMute() const { return StateVo.sfxMute; }
  void SfxMute(bool value) { Change(StateVo.sfxMute, value); }

 protected:
  void OnInitialized() override;

 private:
  void Change(bool& member, bool value) {
    if (std::exchange(member, value) != value) SetDirty();
  }
};

}  // namespace services
