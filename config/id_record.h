// Small records about one thing of the tables, and perhaps a number:
//
//   ID_RECORD(UnlockBlockageArgs, BlockageId)
//   ID_NUMBER_RECORD(UpgradeWeaponArgs, WeaponId, Level)
#pragma once

#include <cstdint>

#include "foundation/global_id.h"

#define ID_RECORD(Name, Id)  \
  struct Name {              \
    foundation::GlobalId Id; \
    template <class V>       \
    void Fields(V& v) {      \
      v(#Id, Id);            \
    }                        \
  };

#define ID_NUMBER_RECORD(Name, Id, Number) \
  struct Name {                            \
    foundation::GlobalId Id;               \
    int32_t Number = 0;                    \
    template <class V>                     \
    void Fields(V& v) {                    \
      v(#Id, Id), v(#Number, Number);      \
    }                                      \
  };
