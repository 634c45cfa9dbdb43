// Covers the screen while the game changes behind it, and uncovers it again. Two things run side by side: a change of
// the screen, which may lead to another stage, and a plain fade.
//     SceneChangeManager::PlayScreenFadeInOut({.m_EenCB = …, .m_MiddleCB = [] { … }});
// A second change is dropped while one runs; a new fade takes the place of the old one, whose calls never come.
#pragma once
#include <cstdint>
#include <functional>
#include <optional>
#include <string>

#include "core/EnumsFwd.h"

namespace game {

enum class StageType;

struct ScreenChangeParam {
    std::function<void()> m_EenCB = {};      // it is uncovered
    std::function<void()> m_MiddleCB = {};   // it is covered; of a cutscene: plays it
    std::function<bool()> m_ConfirmCB = {};  // whether it may be uncovered; asked for as long as it takes
    float m_fReduceMiddleStartTime = 0;      // so many seconds earlier than when all is covered
    bool m_bFadeInOnly = false;              // a fade that ends by being closed, and doesn't call its end
    std::optional<StageType> m_eTargetStage = {};
    std::string m_FileName = {};  // of the film
    std::function<void(bool closedByPlayer)> m_ExitCB = {};
    std::function<void()> m_EndReached = {};  // of a film
    std::function<void()> m_OnAction = {};
    float m_fActionDelayTime = 0;
    // The loading screen shows the last ones given.
    std::optional<EnumBattle> m_eBattleType = {};
    std::optional<std::int64_t> m_LoadingTextureKIND = {};
};
struct LoadingPicture {
    EnumBattle m_eBattleType{};
    std::int64_t m_LoadingTextureKIND = 0;
};

class SceneChangeManager {
public:
    enum class ChangeMode { None, Logo, Cutscene, Video, Loding };
    using PARAM = ScreenChangeParam;
    static void PlayScreenChange(ChangeMode mode, PARAM param = {});
    static void PlaySceneChange(ChangeMode mode, StageType stage);  // home or to the field
    static void PlayScreenFadeInOut(PARAM param);
    static void CoverStageChange(StageType from, StageType to);  // as it suits these two
    // The server is asked for it, and brings it or refuses. A stage of a suppression has a picture of its own.
    static void CoverUntilBattle(EnumBattle battle, std::int64_t stageKind = 0);

    static bool IsChangeScreenOpen(ChangeMode mode);
    static bool IsFadeScreenOpen();
    static bool IsFadeOnly();
    static bool IsChangeScreenDisplayOpen();
    static bool IsChanging();                             // another change would be dropped
    static bool IsRunningSceneChanege(StageType target);  // towards that one
    static void CloseAll_ScreenChange();                  // what covers; the rest goes on
    static void Reset();                                  // uncovers in any case, and calls nobody any more

    static LoadingPicture FadeParam();
};

}  // namespace game
