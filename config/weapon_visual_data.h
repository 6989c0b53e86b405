// How a tool is held, swung and heard.
#pragma once

#include "config/limb_type.h"
#include "config/scriptable_data.h"
#include "config/weapon_focus_type.h"
#include "engine/math.h"
#include "engine/template.h"
#include "foundation/array_ref.h"

namespace media {
// A declaration is enough here, since the type is only named as an argument of AssetRef.
class AudioData;
}

namespace config {

struct HitSetting {
  std::string animTrigger;
  std::string animClip;
  float duration = 0;
  engine::Vector2 range;
  engine::AssetRef<media::AudioData> sound;

  // Members reach the visitor by reference and under these names; one left out here is never
  // visited.
  template <class V>
  void Fields(V& v) {
    v("animTrigger", animTrigger);
    v("animClip", animClip);
    v("duration", duration);
    v("range", range);
    v("sound", sound);
  }
};

struct ComboAttack {
  // Counts only against other combos: with a single one, GetRandomComboIndex returns 0 without
  // looking at it.
  int32_t weight = 0;  // how often it is chosen
  foundation::ArrayRef<HitSetting> hits;

  int32_t Weight() const { return weight; }

  template <class V>
  void Fields(V& v) {
    v("weight", weight);
    v("hits", hits);
  }
};

struct WeaponModelVo {
  // Value-initialised, so it holds the enumerator of value 0 until it is set.
  ELimbType limbType{};  // that holds it
  engine::Template<> model;
  engine::Vector2 attackVfxDelay;

  template <class V>
  void Fields(V& v) {
    v("limbType", limbType);
    v("model", model);
    v("attackVfxDelay", attackVfxDelay);
  }
};

struct WeaponVisualData : ScriptableData {
  std::string equipAnimationBool;
  float equipDuration = 0.3f;
  float unequipDuration = 0.3f;
  bool unequipOnInactive = true;
  float unequipInactiveDelay = 0.3f;
  engine::AssetRef<media::AudioData> equipSound;
  engine::AssetRef<media::AudioData> unequipSound;
  bool isAttackStanding = false;  // only while its holder stands
  std::string attackAnimationBool;
  std::string attackAnimationTrigger;
  // GetRandomComboIndex answers with a position in this list, so the index means nothing once the
  // list is changed.
  foundation::ArrayRef<ComboAttack> comboAttacks;
  bool focusOnTargetEnabled = false;
  EWeaponFocusType focusType{};
  foundation::ArrayRef<WeaponModelVo> models;

  // Each call may draw anew. Keep the result for the whole attack, or a second call may name
  // another combo.
  int32_t GetRandomComboIndex() const;

  template <class V>
  void Fields(V& v) {
    // The base's member has to be listed here as well: this Fields hides one in the base and does
    // not call it.
    v("_id", _id);
    v("equipAnimationBool", equipAnimationBool);
    v("equipDuration", equipDuration);
    v("unequipDuration", unequipDuration);
    v("unequipOnInactive", unequipOnInactive);
    v("unequipInactiveDelay", unequipInactiveDelay);
    v("equipSound", equipSound);
    v("unequipSound", unequipSound);
    v("isAttackStanding", isAttackStanding);
    v("attackAnimationBool", attackAnimationBool);
    v("attackAnimationTrigger", attackAnimationTrigger);
    v("comboAttacks", comboAttacks);
    v("focusOnTargetEnabled", focusOnTargetEnabled);
    v("focusType", focusType);
    v("models", models);
  }
};

}  // namespace config
