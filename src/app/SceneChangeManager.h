// Covers the change from one stage to the next.
#pragma once
#include <cstdint>
#include <functional>

#include "core/EnumsFwd.h"

namespace game {

enum class StageType;

class SceneChangeManager {
public:
    enum class ChangeMode { None, Logo, Cutscene, Video, Loding };
    struct FADEPARAM {
        EnumBattle m_eBattleType{};  // to which the change leads, if to any
        std::int64_t m_LoadingTextureKIND = 0;
    };
    static FADEPARAM FadeParam();  // of the last change

    struct PARAM {
        std::function<void()> m_MiddleCB;   // the screen is covered
        std::function<bool()> m_ConfirmCB;  // whether it may be uncovered
    };
    static void PlayScreenChange(ChangeMode mode, const PARAM& param);
    static void PlayScreenFadeInOut(const PARAM& param);
    static bool IsRunningSceneChanege(StageType stage);  // towards that one
    static bool IsChangeScreenOpen(ChangeMode mode);
    static void CloseAll_ScreenChange();

    static void CoverStageChange(StageType from, StageType to);  // as it suits these two
};

}  // namespace game
