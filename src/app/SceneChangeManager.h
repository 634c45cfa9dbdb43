// Covers the change from one stage to the next.
#pragma once
#include <cstdint>

#include "core/EnumsFwd.h"

namespace game {

class SceneChangeManager {
public:
    struct FADEPARAM {
        EnumBattle m_eBattleType{};  // to which the change leads, if to any
        std::int64_t m_LoadingTextureKIND = 0;
    };
    static FADEPARAM FadeParam();  // of the last change
};

}  // namespace game
