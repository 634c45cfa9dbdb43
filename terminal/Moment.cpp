/*
 * Answers questions about the present state of the game by asking its windows, stages and managers
 * afresh at each call. Nothing is remembered here, so an answer holds for the moment and has to be
 * asked for again in a later frame. Finger uses several of these to decide whether a touch must
 * wait. The window checks share the helper Window and treat a missing window as "no".
 */
#include "terminal/Moment.h"

#include <algorithm>
#include <array>

#include "app/StageManager.h"
#include "app/StartCoWorker.h"
#include "core/Enums.h"
#include "core/SceneChangeManager.h"
#include "core/text/Format.h"
#include "core/text/Number.h"
#include "model/User.h"
#include "model/items/InventoryContainer.h"
#include "net/RuntimeData.h"
#include "terminal/Names.h"
#include "terminal/Screen.h"
#include "terminal/windows/Tellers.h"
#include "terminal/words/Said.h"
#include "ui/battles/GUI_GlobalPvPMarketWindow.h"
#include "ui/controls/CustomTypewriterEffect.h"
#include "ui/heroes/GUI_DirectingGachaWindow.h"
#include "ui/heroes/GUI_GachaResultWindow.h"
#include "ui/main/GUI_ResourceDirector.h"
#include "ui/messages/GUI_ToastMessageGadget.h"
#include "ui/messages/GUI_WaitingBlockScreen.h"
#include "ui/shop/GUI_MarketWindow.h"
#include "ui/system/GUIScene.h"
#include "world/battle/BattleManager.h"

namespace game {

// A window that exists may still be closed, so a result that isn't null doesn't mean that the
// player sees it. IsRewardFlying therefore asks IsOpened as well.
template <class T>
static const T* Window() {  // null: not created yet
    const GUIScene* const scene = GUIScene::Instance();
    return scene ? scene->GetDisplay<T>() : nullptr;
}

void EndTyping() {
    for (const GUIDisplayBase* const window : OpenWindows()) {
        for (CustomTypewriterEffect* const text : window->object().getAll<CustomTypewriterEffect>()) text->Finish();
    }
}
double EndOfToast() {
    // Stays 0 without a tip, which lies before any later time. If tips end at 12 and 14.5, the
    // result is 14.5.
    double end = 0;
    for (const GUIDisplayBase* const window : OpenWindows()) {
        const auto* const toast = dynamic_cast<const GUI_ToastMessageGadget*>(window);
        if (toast) end = std::max(end, toast->EndTime());
    }
    return end;
}
bool IsRewardFlying() {
    const auto* const flights = Window<GUI_ResourceDirector>();
    return flights && flights->IsOpened();
}
bool IsLeavingPlace() {
    return std::ranges::any_of(std::array{StageType::StageField, StageType::StageTerritory}, [](StageType place) {
        // True from the start of the change until its destination is the current stage, even if
        // the change itself runs on after that.
        return SceneChangeManager::IsRunningSceneChanege(place) && !StageManager::IsCurrentStage(place);
    });
}
bool IsInPlace() {
    const bool isHere =
        StageManager::IsCurrentStage(StageType::StageField) || StageManager::IsCurrentStage(StageType::StageTerritory);
    return isHere && StageManager::IsInGame() && StageManager::IsUpdateState() &&
           RuntimeData::NetDataStateInfo.GameStarted;
}
bool IsFighting() {
    return StageManager::IsCurrentStage(StageType::StageBattle) && !BattleManager::IsPauseBattle() &&
           BattleManager::CombatState() != EnumCombatState::Done;
}

bool IsUnderCover(const Seen& seen) {
    // The flag alone isn't enough, since a screen can be blocked without this window. While both
    // hold, Finger::TryAgain returns and keeps the wanted touch for a later frame.
    return seen.isBlocked &&
           std::ranges::any_of(OpenWindows(), [](const auto* window) { return Is<GUI_WaitingBlockScreen>(*window); });
}
bool IsDrawing() {
    const auto* const draws = Window<GUI_DirectingGachaWindow>();
    return draws && draws->IsFolded();
}
bool IsUnfolding(const Thing& thing) {
    const auto* const draws = Window<GUI_DirectingGachaWindow>();
    // Once the window takes draws, no button counts as unfolding. Until then, a thing counts if
    // its object is one of the draw buttons on any panel. Things of other windows are compared in
    // vain and give false.
    if (!draws || draws->TakesDraws()) return false;
    for (std::size_t panel = 0; panel < draws->listGachaButton.size(); ++panel) {
        const auto& buttons = draws->listGachaButton[panel].listButton;
        for (std::size_t i = 0; i < buttons.size(); ++i) {
            if (thing.object == &buttons[i].btnGacha->object()) return true;
        }
    }
    return false;
}
bool IsRenewing(const Thing& thing) {
    const auto renews = [&](const auto* market) {
        if (!market) return false;
        // The button that refreshes the whole list waits for any renewal of the stall, whereas
        // other things ask about their own object alone.
        const bool isForAll = thing.object == &market->btn_itemListRefresh->object();
        return isForAll ? market->stall.IsRenewing() : market->stall.IsRenewing(thing.object);
    };
    return renews(Window<GUI_MarketWindow>()) || renews(Window<GUI_GlobalPvPMarketWindow>());
}

bool IsUsedUp(std::string_view subject) {
    // The number up to the first space is the content's ID: "4711 2" gives 4711. Without a space,
    // find returns npos and the whole subject is read.
    const auto content = ParseNumber<std::uint64_t>(subject.substr(0, subject.find(' ')));
    const EnumCategory category = content ? ObjID::GetCategory(*content) : EnumCategory();
    const bool isHeld = category == EnumCategory::Item || category == EnumCategory::Package;
    return isHeld && User::InventoryContainer().GetItemCount(*content) == 0;
}

const Thing* WayBack(const Seen& seen) {
    // While the menu of an object on the map is open, the phone's back key would ask whether to leave the game. While a
    // hint is open, it would also close the window that the hint belongs to.
    for (const SeenPart& part : seen.parts) {
        // Parts are searched from the front, and the first match in any of them wins over the
        // rules for the front part below. The result points into seen, so it must not outlive it.
        const auto close = std::ranges::find_if(part.things, [](const Thing& thing) {
            return thing.extra == Extra::CloseMenu || thing.ownName.ends_with("btn_TooltipBg");
        });
        if (close != part.things.end()) return &*close;
    }
    if (seen.parts.empty()) return nullptr;
    // A story can only go on, and during a film that has just begun the key would reach the window below it.
    const std::vector<Thing>& ways = seen.parts.front().things;
    const auto isOnlyWay = [](const Thing& thing) {
        return thing.name == Said("Go on") || thing.ownName == "Button_Close";
    };
    // With a second thing to touch there is a choice, so this way is taken only if it stands
    // alone. FrontWindow is 0 without a window and below 0 while the phone asks something, and
    // neither counts here.
    if (FrontWindow(seen) > 0 && ways.size() == 1 && isOnlyWay(ways[0])) return &ways[0];
    // In the window of drawn rewards, the first press of the key only reveals the rest, even if there is none.
    const auto* const drawn = Window<GUI_GachaResultWindow>();
    // If the window of drawn rewards doesn't exist, nothing matches and the result is null, which
    // leaves "back" to the phone's own key.
    const auto end = std::ranges::find_if(
        ways, [&](const Thing& thing) { return drawn && thing.object == &drawn->btn_OK->object(); });
    return end == ways.end() ? nullptr : &*end;
}

std::string WhyStuck() {
    const auto works = StartCoWorker::Instance().GetWorkerList();
    // Failures are looked for in the whole list first, because a worker that merely waits may do
    // so on account of one that has failed further down.
    for (const auto& [name, waitsFor, failure] : works) {
        if (!failure.empty()) return *Format(Said("{0} failed: {1}"), name, failure);
    }
    for (const auto& [name, waitsFor, failure] : works) {
        // A worker that waits for another one in the list is passed over, since the other is
        // nearer to the cause. If A waits for B, and B for something that isn't a worker, B is
        // named. If A and B wait for each other, neither is, and the general reason below is
        // given.
        const bool isOthersFault = std::ranges::find(works, waitsFor, &StartCoWorker::WorkState::name) != works.end();
        if (!waitsFor.empty() && !isOthersFault) return *Format(Said("{0} waits for {1}"), name, waitsFor);
    }
    return *Format(Said(RuntimeData::NetDataStateInfo.GotUserContentsInfo ? "{0} waits for the start of the game"
                                                                          : "{0} waits for the player's data"),
                   StageManager::GetStageName());
}

}  // namespace game
