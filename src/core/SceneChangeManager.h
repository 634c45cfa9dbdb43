// Covers the screen while the game changes behind it, and uncovers it again once the player can see the stage to which
// this has led, whichever that is. A screen change, which may lead to another stage, and a plain fade can run side by
// side.
//     SceneChangeManager::PlayScreenFadeInOut({.m_EenCB = …, .m_MiddleCB = [] { … }});
// A second screen change is dropped while one runs. A new fade replaces the old one, whose callbacks are never called.
#pragma once
#include <cstdint>
#include <functional>
#include <optional>
#include <string>

#include "core/EnumsFwd.h"
#include "engine/Routine.h"

namespace game {

enum class StageType;

struct ScreenChangeParam {
    std::function<void()> m_EenCB = {};      // called when the screen is uncovered again
    std::function<void()> m_MiddleCB = {};   // called when the screen is covered; for a cutscene: plays it
    std::function<bool()> m_ConfirmCB = {};  // whether the screen may be uncovered; asked until it is true
    float m_fReduceMiddleStartTime = 0;      // seconds by which m_MiddleCB comes before the screen is fully covered
    bool m_bFadeInOnly = false;              // a fade that just closes at its end, without calling m_EenCB
    // Where this leads. A logo or loading screen goes there itself, unless it has an m_MiddleCB. A fade to a battle
    // blocks touches until it ends or m_ConfirmCB is true: another tap would pay once more.
    std::optional<StageType> m_eTargetStage = {};
    std::string m_FileName = {};  // of a film
    std::function<void(bool closedByPlayer)> m_ExitCB = {};
    std::function<void()> m_EndReached = {};  // called at the end of a film
    std::function<void()> m_OnAction = {};
    float m_fActionDelayTime = 0;
    // These choose the picture of the loading screen. Without a value, the last one given stays.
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
    static void PlaySceneChange(ChangeMode mode, StageType stage);  // takes the player home or to the field map
    static void PlayScreenFadeInOut(PARAM param);
    // Fades the screen out, and is done when it is covered, by this fade or by one that has taken its place.
    static engine::Wait Covered(std::function<bool()> mayBeUncovered = {});
    static void CoverStageChange(StageType from, StageType to);  // with the cover that suits the two stages
    // Covers the screen after a battle was requested, until the server starts or refuses it. `stageKind` selects the
    // picture of a suppression stage.
    static void CoverUntilBattle(EnumBattle battle, std::int64_t stageKind = 0);

    static bool IsChangeScreenOpen(ChangeMode mode);
    static bool IsFadeScreenOpen();
    static bool IsFadeOnly();
    static bool IsChangeScreenDisplayOpen();
    static bool IsChanging();                             // a screen change runs, and another one would be dropped
    static bool IsRunningSceneChanege(StageType target);  // a screen change to this stage runs
    static void CloseAll_ScreenChange();                  // removes what covers the screen; the changes go on
    static void Reset();                                  // uncovers the screen in any case, and drops all callbacks

    static LoadingPicture FadeParam();
};

}  // namespace game
