/*
 * Runs the queued jobs about heroes and about the commander's progress. Most open a window and
 * wait until it closes, while a few just send a request, call back or serve as a mark in the
 * queue. The recruiting job sets canRecruit in the hero container, and the job for a hundred
 * pieces isn't ready until that flag is set.
 */
#include "events/jobs/HeroJobs.h"

#include "core/SceneChangeManager.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "model/User.h"
#include "model/heroes/HeroContainer.h"
#include "platform/reports/CorvaneTrackerManager.h"
#include "requests/Base.h"
#include "requests/FunnelLog.h"
#include "story/cutscenes/CutSceneManager.h"
#include "ui/guides/GUI_Talk.h"
#include "ui/heroes/GUI_DirectOfficerWindow.h"
#include "ui/heroes/GUI_HeroCampWindow2.h"
#include "ui/player/GUI_CommanderLevelup.h"
#include "ui/player/GUI_CommanderRankup.h"
#include "ui/player/GUI_HonerLevelupWindow.h"
#include "ui/system/Closed.h"
#include "ui/system/GUIScene.h"

namespace game {
using engine::Routine;

// Heroes

bool SubSequentJob_RecuitHero::IsReady() const {
    // The hero's window closes popups, and would throw away what the player is writing.
    return !CutSceneManager::bWillCutscene &&
           !IsAnyOpen({"GUI_MailWritePopup", "GUI_GuildNoticeInputPopup", "GUI_OpinionSendPopup"});
}
Routine SubSequentJob_RecuitHero::Run() const {
    // A kind without a table row skips the talk and the window, but the flag and onComplete below
    // are still reached, so whatever waits for them isn't held up.
    if (const auto* const row = COMMON_HERO_INFO::Instance().GetDEFAULT(static_cast<std::int64_t>(HeroKIND))) {
        co_await Closed(GUI_Talk::OpenNotice(row->NoticeKIND));
        co_await until([] { return !SceneChangeManager::IsFadeScreenOpen() || SceneChangeManager::IsFadeOnly(); });
        // The window opens here and the wait comes later, so the log entry is sent while the hero
        // is on show and not after the player has closed it.
        Wait seen = Closed(Open<GUI_DirectOfficerWindow>({HeroKIND}));
        Util::SendFunnelLog(ObjID(EnumCategory::Hero, HeroKIND));
        co_await seen;
        if (HeroKIND == 1) CorvaneTrackerManager::TrackerEventFunnelKpi(100005);
    }
    User::HeroContainer().canRecruit = true;
    onComplete();
}

Routine SubSequentJob_GetHeroPiece::Run() const {
    return {};  // nothing to do: others only ask whether this job is waiting
}
bool SubSequentJob_GetHeroPieceHundred::IsReady() const {
    return User::HeroContainer().canRecruit;
}
Routine SubSequentJob_GetHeroPieceHundred::Run() const {
    const auto* const hero =
        itemObj.IsEmpty() ? nullptr : COMMON_HERO_INFO::Instance().GetTABLEByItemKind(itemObj.KIND());
    // The assignment is requested just for a hero the player doesn't have yet; an empty item or
    // one that belongs to no hero is passed over.
    if (hero && !User::HeroContainer().FindHeroByKind(hero->KIND)) {
        SendHandle::SendGS_BUILDING_PRODUCT_ASSIGN_REQ(eBuildingKind::BAR, EnumCategory::Hero,
                                                       static_cast<std::int32_t>(hero->KIND), 1);
    }
    return {};
}
Routine SubSequentJob_Gacharesult::Run() const {
    actionResult();
    return {};
}

Routine SubSequentJob_HeroGradeUp::Run() const {
    // A frame passes before the window is looked up and its rise is tested.
    co_await nextFrame();
    const Ref<GUI_HeroCampWindow2> camp = GUIScene::Instance()->GetDisplay<GUI_HeroCampWindow2>();
    // A window that is missing or gets closed also ends the wait; otherwise the job would hang on
    // a rise that can't finish.
    co_await until([&] { return !camp || !camp->IsOpened() || !camp->IsRising(); });
}

// The commander

bool SubSequentJob_LevelUp::IsReady() const {
    // The celebration stays in the queue while a talk is open.
    return !GUI_Talk::IS_OPEN();
}
Routine SubSequentJob_LevelUp::Run() const {
    co_await Closed(Open<GUI_CommanderLevelup>({NextLevel, PrevLevel}));
}
Routine SubSequentJob_RankUp::Run() const {
    co_await Closed(Open<GUI_CommanderRankup>({n_Prev, n_Curr}));
}
Routine SubSequentJob_HornerLevelUp::Run() const {
    // Without a real rise no window opens and the job ends at once.
    if (PrevLv < CurLv) co_await Closed(Open<GUI_HonerLevelupWindow>({PrevLv, CurLv}));
}

}  // namespace game
