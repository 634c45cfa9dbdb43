/*
 * Leads the player through missions, one guide at a time. SettingMissionGuide builds a guide from
 * the tables; the functions for screen changes choose one with a step on the screen, and touches
 * reach InvokeCheckNextStep, which goes on or starts over. Show then opens or closes the guide's
 * window to match. The state is shared in file-level variables, and the current guide is kept as a
 * mission kind instead of a pointer, because sorting, adding and erasing move the guides in
 * memory.
 */
#include "model/missions/MissionGuideManager.h"

#include <algorithm>
#include <optional>
#include <vector>

#include "core/GameFlow.h"
#include "core/Windows.h"
#include "core/text/Format.h"
#include "data/tables/CLIENT_MISSION_GUIDE.h"
#include "data/tables/COMMON_MISSION_INFO.h"
#include "events/ClientEvents.h"
#include "model/User.h"
#include "model/missions/MissionContainer.h"
#include "model/missions/MissionGuideStep.h"
#include "requests/FunnelLog.h"
#include "requests/Missions.h"
#include "ui/guides/GUI_Talk.h"

namespace game {
namespace {

using Step = MissionGuideStep;

// A guide's steps are never empty, which Make ensures, and now has to be a valid index whenever
// Now is called.
struct Guide {
    std::int64_t mission = 0, kind = 0, priority = 0;
    EnumMissionType type{};
    bool completesMission = false;  // following the guide to its end completes the mission
    std::vector<Step> steps, hides;
    std::size_t now = 0;
    bool skipStart = false;  // the player asked for this guide, so it needn't begin at the main screen
    bool followed = false;   // the player has just touched what the guide points at

    const Step& Now() const { return steps[now]; }
    bool HasBackButton() const { return std::ranges::find(steps, Step::Type::BackButton, &Step::type) != steps.end(); }
    bool IsPassedOver(const Step& step) const { return skipStart && step.type == Step::Type::Start; }

    // The first step whose window is open; nothing when there is none.
    std::optional<std::size_t> FindValid() const {
        for (std::size_t i = 0; i < steps.size(); ++i) {
            // A back button on the screen isn't enough to make a guide valid.
            if (IsPassedOver(steps[i]) || steps[i].type == Step::Type::BackButton) continue;
            if (steps[i].GetTargetDisplay(true)) return i;
        }
        return {};
    }
    bool GoToValid() {
        const auto valid = FindValid();
        // Without a valid step, now stays where it was and the caller has to choose another guide.
        if (valid) now = *valid, followed = false;
        return valid.has_value();
    }
    void Restart() {
        // Make can put a step in front without setting its fieldPlay. Show reads that flag in the
        // field, so it is borrowed from the next step.
        if (steps.size() > 1) steps[0].fieldPlay = steps[1].fieldPlay;
        followed = false;
        const auto first = std::ranges::find_if(steps, [&](const Step& step) { return !IsPassedOver(step); });
        if (first != steps.end()) now = static_cast<std::size_t>(first - steps.begin());
    }
    // Jumps to the next step whose task is already running.
    bool Jump(std::size_t from, bool mustBeOpen) {
        for (std::size_t i = from; i < steps.size(); ++i) {
            if (IsPassedOver(steps[i]) || !steps[i].ConfirmTimedTaskJumping()) continue;
            // GoOn asks for a window that is open already; SetFromGoToCurrent doesn't, as the
            // player may still be on his way there.
            if (mustBeOpen && !steps[i].GetTargetDisplay(true)) continue;
            now = i;
            return true;
        }
        return false;
    }
};

std::vector<Guide> s_guides;
std::int64_t s_current = 0;        // the mission whose guide is shown
std::int64_t s_atHome = 0;         // the mission whose guide is shown once the player is at home
bool s_ignoresNextButton = false;  // the button that started the guide is still to report its click

// The pointer is good only until s_guides is sorted, extended or erased from.
Guide* Find(std::int64_t mission) {
    const auto found = std::ranges::find(s_guides, mission, &Guide::mission);
    return found == s_guides.end() ? nullptr : &*found;
}
Guide* Current() {
    // Also null when s_current names a mission whose guide is gone.
    return s_current == 0 ? nullptr : Find(s_current);
}
void Sort() {
    std::ranges::stable_sort(s_guides, [](const Guide& left, const Guide& right) {
        // Higher types come first, then lower priority numbers: of two guides of one type,
        // priority 3 goes before 5. Equal ones keep the order in which they were added.
        return left.type != right.type ? left.type > right.type : left.priority < right.priority;
    });
}

void Show() {
    const Guide* const guide = Current();
    // In the field, only steps marked with fieldPlay are shown; on other stages, any step is.
    const bool isShown = guide && (guide->Now().fieldPlay || !GameFlow::IsAt(StageType::StageField));
    isShown ? void(Windows::Open("GUI_MissionGuide")) : Windows::Close("GUI_MissionGuide");
}
void Choose(Guide* guide) {
    s_current = guide ? guide->mission : 0;
    if (guide) guide->Restart();
    Show();
}
void FindCurrentStep() {
    // Sorting has to come before the search, because it would change what a found pointer refers
    // to.
    Sort();
    // Otherwise FindValid would go on passing over the start steps of guides that the player once
    // asked for.
    for (Guide& guide : s_guides) guide.skipStart = false;
    const auto valid = std::ranges::find_if(s_guides, [](const Guide& guide) { return guide.FindValid().has_value(); });
    // Choose restarts the guide, so it begins at its first step even if a later one was found on
    // the screen. Reconsider goes to the found step instead.
    Choose(valid == s_guides.end() ? nullptr : &*valid);
}

void LogStep(const Step& step) {
    struct Log {
        std::int64_t kind, index, id;
    };
    static constexpr Log kLogs[] = {{64, 0, 400'660}, {64, 1, 400'670}, {19, 0, 401'010}, {19, 1, 401'020},
                                    {19, 2, 401'030}, {60, 0, 401'240}, {60, 1, 401'250}, {15, 0, 401'360},
                                    {11, 0, 401'430}, {45, 0, 401'530}, {45, 1, 401'540}, {32, 0, 401'580}};
    // Kind 65 is logged at every index. The others need both numbers to match: kind 19 with index
    // 1 sends 401020, and a step without an entry sends nothing.
    if (step.kind == 65) return Util::SendFunnelLog(std::int64_t{400'700});
    for (const Log& log : kLogs) {
        if (log.kind == step.kind && log.index == step.index) Util::SendFunnelLog(log.id);
    }
}

// Declared early because OpenMenu and GoOn call each other.
void GoOn(Guide& guide);

// Takes a step of type Util for the player: opens the building's menu, once the window over it has closed.
void OpenMenu(const Step& step) {
    const auto* const row = step.Row();
    const engine::Ref<engine::SceneObject> building = step.FindAtHome();
    // In these cases the guide stays at this step, and its window isn't refreshed.
    if (!row || row->NoticeKind != 0 || !building) return;
    const auto open = [building] {
        // The callback may run much later, so the building is tested again and the current guide
        // is looked up anew.
        if (building) building->send("OnClick");
        if (Guide* const guide = Current()) GoOn(*guide);
    };
    GUIDisplayBase* const window = Windows::Find("GUI_BuildingUpgradeWindow");
    if (!window) return open();
    window->onClosedOnceCallback.add([open](GUIDisplayBase&, bool) { open(); });
}

void GoOn(Guide& guide) {
    // The index moves on by one only if Jump found nothing. With three steps and now at 2, it
    // becomes 3, which is the end of the guide.
    if (!guide.Jump(guide.now + 1, true) && ++guide.now == guide.steps.size()) {
        guide.skipStart = false;
        // At the end, now lies behind the last step, so Restart has to come before Show, which
        // calls Now.
        guide.Restart();
        if (guide.completesMission) {
            SendHandle::SendGS_FIRST_CONTENTS_GUIDE_COMPLETE_REQ(static_cast<std::int32_t>(guide.kind));
        }
        return Show();
    }
    // The player has nothing to touch in such a step; OpenMenu acts for him and then calls GoOn
    // again.
    if (guide.Now().type == Step::Type::Util) return OpenMenu(guide.Now());
    Show();
}

// Chapter missions of ShowType 3 without a guide of their own have a default guide, done or not: it points at the
// chapter's button.
bool HasDefaultGuide(const MissionRow& row) {
    return row.ShowType == 3 && static_cast<EnumMissionType>(row.MissionType) == EnumMissionType::CharpterMission &&
           CLIENT_MISSION_GUIDE::Instance().GetCollectTABLE(row.GuideKind).empty();
}
std::optional<Guide> Make(std::int64_t mission) {
    const MissionRow* const row = COMMON_MISSION_INFO::Instance().GetTABLE(mission);
    if (!row) return {};
    Guide guide{.mission = mission,
                .kind = row->GuideKind,
                .priority = row->Priority,
                .type = static_cast<EnumMissionType>(row->MissionType),
                .completesMission =
                    row->CompleteCondition.Category<EnumMissionCategory>() == EnumMissionCategory::GuideComplete};
    if (HasDefaultGuide(*row)) {
        guide.kind = guide.priority = 1;
        // This guide just points at a button, so its end must not be sent as completing the
        // mission.
        guide.completesMission = false;
        guide.steps.push_back({.kind = 1});
        return guide;
    }
    const auto steps = CLIENT_MISSION_GUIDE::Instance().GetCollectTABLE(row->GuideKind);
    if (steps.empty()) return {};
    if (row->ShowType != 0) guide.steps.push_back({.kind = guide.kind});
    for (const auto& step : steps) {
        const Step::Type type = Step::TypeOf(step.Type);
        // A step of unknown type is dropped, and the rest of the guide still works.
        if (type == Step::Type::Unknown) continue;
        // Hiding steps are kept apart, so they can't become the current step; CheckHideState reads
        // them.
        auto& list = type == Step::Type::HideGuide ? guide.hides : guide.steps;
        list.push_back({.kind = step.KIND, .index = step.Index, .type = type, .fieldPlay = step.FieldPlay});
    }
    // A guide with nothing but hiding steps is dropped too, since Now needs at least one real
    // step.
    return guide.steps.empty() ? std::nullopt : std::optional(std::move(guide));
}

}  // namespace

void MissionGuideManager::SettingMissionGuide(std::int64_t mission) {
    // A guide that exists already keeps the step it has reached.
    if (Find(mission)) return;
    if (auto guide = Make(mission)) s_guides.push_back(std::move(*guide));
}
void MissionGuideManager::RemoveMissionGuide(std::int64_t mission, EnumMissionType type) {
    const MissionRow* const row = COMMON_MISSION_INFO::Instance().GetTABLE(mission);
    // While the player has such a mission, its default guide is kept or even created here,
    // although removal was asked for.
    if (row && HasDefaultGuide(*row) && User::MissionContainer().GetMission(mission)) {
        return SettingMissionGuide(mission);
    }
    const Guide* const guide = Find(mission);
    if (!guide && s_current == 0) return;
    if (!guide) {
        // A mission without a guide can still hide the guide of another one. If some guide has a
        // back button, only a chapter mission does so.
        if (type == EnumMissionType::CharpterMission || std::ranges::none_of(s_guides, &Guide::HasBackButton)) {
            Choose(nullptr);
        }
        return;
    }
    if (guide->Now().type == Step::Type::BackButton) return;  // the player still has to go back
    const bool wasShown = mission == s_current;
    std::erase_if(s_guides, [&](const Guide& each) { return each.mission == mission; });
    // If another guide is shown, it isn't disturbed.
    if (wasShown) FindCurrentStep();
}
void MissionGuideManager::ClearMissionGuide() {
    s_guides.clear();
    s_current = s_atHome = 0;
    s_ignoresNextButton = false;
    // With no current guide left, this closes the window.
    Show();
}

// When the screen changes

void MissionGuideManager::CheckStepValid(const GUIDisplayBase& display) {
    if (s_guides.empty()) return;
    const Guide* const guide = Current();
    // No guide is current, so the newly changed screen is a chance to find one that fits.
    if (!guide) return FindCurrentStep();
    if (guide->Now().GetTargetDisplay(true) == &display.object()) Show();
}
void MissionGuideManager::CheckCloseValid(const GUIDisplayBase& display) {
    if (s_guides.empty()) return;
    Guide* const guide = Current();
    if (!guide) return FindCurrentStep();
    // After a touch on the target, the window closes as a result of following the guide, so the
    // guide must not fall back.
    if (guide->followed || guide->Now().GetTargetDisplay(false) != &display.object()) return;
    // Prefers another step of the same guide that is still on the screen, and only then looks
    // through all guides.
    if (!guide->GoToValid()) return FindCurrentStep();
    Show();
}

// Switches to the first guide that has a step on the screen.
static void Reconsider() {
    Sort();
    for (Guide& guide : s_guides) {
        guide.skipStart = false;
        if (!guide.FindValid()) continue;
        // The guide that is current already keeps its step. If no guide has a step on the screen,
        // s_current stays unchanged.
        if (guide.mission != s_current) guide.GoToValid();
        s_current = guide.mission;
        break;
    }
}
void MissionGuideManager::StageChangeCheck() {
    const Guide* const guide = Current();
    if (guide && guide->skipStart) return;  // the player is on his way to the mission
    Reconsider();
    if (Current()) Show();
}
void MissionGuideManager::CheckDragValid() {
    if (s_guides.empty()) return;
    Reconsider();
    Guide* const guide = Current();
    if (!guide) return;
    // A step in the world is searched for again even if its target is still found.
    if (guide->Now().IsInWorld() || !guide->Now().GetTargetDisplay(true)) guide->GoToValid();
    Show();
}
void MissionGuideManager::ClearResetStep() {
    Sort();
    if (!s_guides.empty()) s_guides.front().skipStart = false;
    // Takes the first guide in order, whether or not one of its steps is on the screen, unlike
    // FindCurrentStep.
    Choose(s_guides.empty() ? nullptr : &s_guides.front());
}

// What the player touches

bool MissionGuideManager::CheckNowClickButton(const engine::SceneObject& clicked) {
    const Guide* const guide = Current();
    return guide && guide->Now().type != Step::Type::TerritoryObject && guide->Now().GetTargetInput() == &clicked;
}
void MissionGuideManager::FollowButtons(bool follow) {
    static const engine::Callable<void(engine::UIButtonBase&)> s_listener = [](engine::UIButtonBase& button) {
        if (!std::exchange(s_ignoresNextButton, false)) InvokeCheckNextStep(button.object());
    };
    auto& clicks = engine::Button::onClickGlobal;
    // Removing the listener first keeps repeated calls with true from adding it twice, which would
    // handle each click twice. It is static so that the same object can be removed again.
    clicks.remove(s_listener);
    if (follow) clicks.add(s_listener);
}
void MissionGuideManager::InvokeCheckNextStep(const engine::SceneObject& clicked) {
    Guide* const guide = Current();
    const auto* const talk = Windows::Find<GUI_Talk>();
    // The button for the next speech belongs to the talk; counted as a wrong touch, it would reset
    // the guide.
    if (!guide || (talk && &talk->m_Button_Next_Speech->object() == &clicked)) return;
    // While a chapter's reward waits, the guide doesn't go on.
    const bool rewardWaits = User::MissionContainer().GetPriorityMissionState(EnumMissionType::CharpterMission) ==
                             EnumMissionState::MissionCompleted;
    // While the reward waits, even the right button counts as a wrong touch and leads to one of
    // the resets below.
    guide->followed = !rewardWaits && guide->Now().GetTargetInput() == &clicked;
    if (guide->followed) {
        // Must come before GoOn, which changes the current step.
        LogStep(guide->Now());
        GoOn(*guide);
    } else if (guide->skipStart) {
        // A wrong touch gives up a guide that the player asked for and returns to the first in
        // order; any other guide starts over.
        ClearResetStep();
    } else {
        Choose(guide);
    }
}

void MissionGuideManager::SetFromGoToCurrent(std::int64_t mission) {
    Util::SendFunnelLog(ObjID(EnumCategory::Mission, mission, User::MissionContainer().GetState(mission)));
    Guide* const guide = Find(mission);
    if (!guide) return;
    s_current = mission;
    guide->skipStart = true;
    // The click that called this function still reaches the listener. Without the flag it would
    // count as a wrong touch and reset the new guide.
    s_ignoresNextButton = bool(engine::Button::current);  // after a journey, there is none
    if (!guide->Jump(0, false)) guide->Restart();
    // Keeps CheckCloseValid from moving the guide when a window with the current target closes.
    guide->followed = true;
    Show();
}
void MissionGuideManager::SetFromGoToCurrentAtHome(std::int64_t mission) {
    if (GameFlow::IsAt(StageType::StageTerritory)) return SetFromGoToCurrent(mission);
    // Holds one mission, so a later request replaces an earlier one.
    s_atHome = mission;
}
void MissionGuideManager::PlayStageChaingAction() {
    // The exchange clears the waiting mission first, so that it starts once; 0 means that none
    // waits.
    if (const std::int64_t mission = std::exchange(s_atHome, 0)) SetFromGoToCurrent(mission);
}

const MissionGuideStep* MissionGuideManager::CurrentStep() {
    const Guide* const guide = Current();
    // Points into the guide's own steps, so it must not be kept across changes to the guides.
    return guide ? &guide->Now() : nullptr;
}
bool MissionGuideManager::CheckHideState() {
    const Guide* const guide = Current();
    return guide && std::ranges::any_of(guide->hides, &Step::IsHidingGuide);
}
std::string MissionGuideManager::GetGuideState() {
    const Guide* const guide = Current();
    if (!guide) return "NONE_STEP";
    const auto* const row = guide->Now().Row();
    // A step without a table row is shown as DEFAULT.
    return *Format("(MissionKind : {0} / GuideKind : {1} -Type : {2}/ Index : {3})", guide->mission, guide->kind,
                   row ? row->Type : std::string_view("DEFAULT"), guide->Now().index);
}

}  // namespace game
