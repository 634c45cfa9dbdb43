/*
 * Reacts to changes in the player's own data: level, shield, looks, pass points, items, machine
 * gun state and blocks. The change that comes in tells what was different before or by how much,
 * while the User containers already hold the new values, and most functions here need both. Short
 * messages appear at once as toasts or popups; level celebrations and greeting cards are queued as
 * jobs, after a look at what is already waiting. ApplyBlocks takes no change and rebuilds the
 * session's blocks from the container.
 */
#include <algorithm>

#include "core/GameFlow.h"
#include "core/QDebug.h"
#include "core/time/RealTimer.h"
#include "core/time/Time.h"
#include "data/local/LocalData.h"
#include "data/shown/FontColor.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_CUSTOMIZING_INFO.h"
#include "data/tables/CLIENT_MISSION_SPECIAL_EVENT.h"
#include "data/tables/COMMON_CUSTOMIZING_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "data/tables/COMMON_PASS_BATTLE_INFO.h"
#include "data/tables/COMMON_PASS_NEWBIE_INFO.h"
#include "data/tables/COMMON_PASS_SEASON_REWARD_INFO.h"
#include "events/ClientEvents.h"
#include "events/PlayEvents.h"
#include "events/jobs/HeroJobs.h"
#include "events/jobs/RewardJobs.h"
#include "model/User.h"
#include "model/events/MissionEventManager.h"
#include "model/events/MissionUserScheduleContainer.h"
#include "model/events/SeasonPassHistoryContainer.h"
#include "model/items/InventoryContainer.h"
#include "model/missions/MachineGunModeContainer.h"
#include "model/player/BlockContainer.h"
#include "model/player/ResourcePointContainer.h"
#include "model/player/UserBaseData.h"
#include "model/tasks/UserTimedTaskManager.h"
#include "net/NetGame.h"
#include "platform/login/AccountManager.h"
#include "platform/reports/CorvaneTrackerManager.h"
#include "story/followups/FollowUps.h"
#include "ui/items/GUI_RewardItemDirector.h"
#include "ui/messages/ToastMessage.h"
#include "ui/shop/GUI_SPTierLevelupPopup.h"
#include "ui/system/GUIScene.h"

namespace game {

// Each rise has its own celebration. If the same rise is reported again, with another level, its celebration changes.
void followups::CelebrateLevelUp(const DATA_BASE_INFO_USER& changed) {
    const std::int64_t before = changed.prev.UserLevel, now = User::UserLevel();
    // An unchanged or lower level ends here, so the tracker hears of rises alone.
    if (now <= before) return;
    auto* const waiting = SubSequentJobManager::Waiting<SubSequentJob_LevelUp>();
    // Two rises are the same if they start from the same level. With 10 to 11 waiting, a report of
    // 10 to 12 changes that job to end at 12, while a report of 11 to 12 queues a celebration of
    // its own.
    if (waiting && waiting->PrevLevel == before) {
        waiting->NextLevel = now;
    } else {
        SubSequentJobManager::Push(SubSequentJob_LevelUp{.NextLevel = now, .PrevLevel = before});
    }
    CorvaneTrackerManager::TrackerEventChangeUserInfo();
}

void followups::TellShieldIsRefused(const DATA_BASE_INFO_USER_TIMEDTASK& changed) {
    // The change gives just the task's ID, so the task is sought among those added last. This ties
    // the message to the moment the restriction begins.
    const auto& added = User::UserTimedTaskManager().LastHandledObjs(eObjState::Added);
    const auto isIt = [&](const auto& task) {
        return task->MyObjID == changed.timedTaskID && task->TargetCategory() == EnumCategory::User &&
               task->Acceleration == EnumAcceleration::ShieldRestriction;
    };
    if (changed.taskRemoved || std::ranges::none_of(added, isIt)) return;
    ToastMessage::Show(Util::Text("COMMON_SYSTEM_MESSAGE_SHIELD_NOT_USE"));
}

// Tells the player that an item has given him another look, or that he wears it now.
void followups::TellNewLook(const USE_ITEM_EVENT& used) {
    const auto* const item = COMMON_ITEM_INFO::Instance().GetTABLE(static_cast<std::int64_t>(used.UseItemID.KIND()));
    if (!item || item->Type != EnumItemType::CUSTOMIZING) return;
    // The item names its look through its first property of the Customizing category. An item
    // without one, or with a kind that isn't in the table, brings no toast.
    const auto look = std::ranges::find_if(item->Properties,
                                           [](const ObjID& id) { return id.Category() == EnumCategory::Customizing; });
    const auto* const row = look == item->Properties.end()
                                ? nullptr
                                : COMMON_CUSTOMIZING_INFO::Instance().GetTABLE(static_cast<std::int64_t>(look->KIND()));
    if (!row) return;
    const auto* const tab = CLIENT_CUSTOMIZING_INFO::Instance().GetTAB(row->CustomizingType);
    const auto inGray = [](std::string_view text) {
        return Util::MakeLabelColorBBCodeText(text, FONT_COLOR::TOOLTIP_GRAY_1);
    };
    // If the tab has no row, the toast still appears with an empty text in its place.
    const std::string text = Util::TextFormat(
        used.bApplyCustomizing ? "COMMON_SYSTEM_MESSAGE_CUSTOMIZING_CHANGE" : "COMMON_SYSTEM_MESSAGE_CUSTOMIZING_GET",
        inGray(tab ? Util::Text(tab->Tab_TitleText) : ""),
        Util::MakeLabelColorBBCodeText(Util::Text(row->Name), FONT_COLOR::TOOLTIP_BLUE_1));
    // The grey goes around the whole sentence last; the look's name already carries its own blue
    // inside.
    ToastMessage::Show(inGray(text), ToastMessage::CUSTOMIZING_ITEM_TOAST);
}

// The last tier that the new points reach, or null.
template <class Tier>
static const Tier* ReachedTier(Rows<Tier> tiers, std::int64_t now, std::int64_t gained) {
    const Tier* reached = nullptr;
    for (const Tier& tier : tiers) {
        // The lower bound is the amount before the gain. With 120 points now and 50 gained, that
        // is 70: tiers at 100 and 120 match, tiers at 70 and 150 don't, and the one at 120 is
        // returned if the rows rise. The last match in row order wins, whatever its points. A gain
        // of 0 or less leaves no match.
        if (now - gained < tier.NeedPoint && tier.NeedPoint <= now) reached = &tier;
    }
    return reached;
}
static void TellBattlePass(EnumResourcePoint point, std::int64_t now, std::int64_t gained) {
    using Look = EventRow<gen::CLIENT_MISSION_SPECIAL_EVENT_MISSIONPASS_EVENT>;
    const ObjID event = MissionEventManager::isProcessingBattlePassEvent(point);
    // No battle pass event is running for this kind of point.
    if (event.IsEmpty()) return;
    const auto* const reached = ReachedTier(
        COMMON_PASS_BATTLE_INFO::Instance().GetCollectTIER(static_cast<std::int64_t>(event.KIND())), now, gained);
    // The cast gives null if the event's client data is missing or is of another type, and the
    // next line then leaves without a toast.
    const auto* const look = dynamic_cast<const Look*>(MissionEventManager::Get_EventClientQDT(event));
    if (!look || !reached) return;
    ToastMessage::Show(Util::TextFormat(look->ToastStyleID, reached->NeedPoint), ToastMessage::EVENT_TOAST,
                       ToastMessage::EVENT_PASS_ARGUMENT);
}
static void TellNewbiePass(std::int64_t now, std::int64_t gained) {
    const ObjID event = User::MissionUserScheduleContainer().Get_UserScheduleEvent(EnumUserScheduleEvent::NewbiePass);
    const auto schedule = User::MissionUserScheduleContainer().GetData(event);
    // Guards against a player without a newbie pass schedule, against points that were spent, and
    // against a schedule that counts another kind of point.
    if (!schedule || gained < 1 || schedule->GetResourcePoint() != EnumResourcePoint::UserPassPoint_Newbie) return;
    const auto* const reached =
        ReachedTier(COMMON_PASS_NEWBIE_INFO::Instance().GetCollectTABLE(schedule->GetKIND()), now, gained);
    if (!reached) return;
    ToastMessage::Show(Util::TextFormat("COMMON_UI_NEWBIE_PASS_GRADEUP", reached->NeedPoint), ToastMessage::EVENT_TOAST,
                       ToastMessage::EVENT_PASS_NEWBIE);
}
static void TellSeasonPass(std::int64_t now, std::int64_t gained) {
    const auto& season = User::SeasonPassHistoryContainer();
    // Points that arrive outside a season in progress open no popup.
    if (season.CurrentState() != EnumSeasonPassState::Progress || season.CurrentSeason() < 1) return;
    const auto tiers = COMMON_PASS_SEASON_REWARD_INFO::Instance().GetCollectTIER(season.CurrentSeason());
    if (const auto* const reached = ReachedTier(tiers, now, gained))
        Open<GUI_SPTierLevelupPopup>({.Tier = reached->PassTier});
}
void followups::TellPassTier(const DATA_BASE_INFO_RESOURCEPOINT& changed) {
    for (const auto& [point, gained] : changed.m_diffamount) {
        // The container must already include the gain when this runs, because ReachedTier
        // subtracts it to get the former amount.
        const std::int64_t now = User::ResourcePointContainer().GetAmount(point);
        if (point == EnumResourcePoint::UserPassPoint_Newbie) TellNewbiePass(now, gained);
        if (point == EnumResourcePoint::PassPoint || point == EnumResourcePoint::PassPoint2) {
            TellBattlePass(point, now, gained);
        }
        const auto kind = static_cast<int>(point);
        // Season points are known by their number: 13000 and 13999 belong to them, 14000 doesn't.
        // This test stands apart from the two above and runs for every point.
        if (13'000 <= kind && kind < 14'000) TellSeasonPass(now, gained);
    }
}

void followups::FlyNewItems(const DATA_BASE_INFO_ITEM& changed) {
    // Changes that don't come from an item, going by the target's category, are left to others.
    if (changed.m_TargetID.Category() != EnumCategory::Item) return;
    std::vector<ObjID> gained;
    for (const auto& [content, count] : changed.m_diffamount) {
        // Used up items have a count of 0 or less and must not fly. The key holds both category
        // and kind, which are taken apart here to build the reward.
        if (count > 0) gained.emplace_back(ObjID::GetCategory(content), ObjID::GetKIND(content), count);
    }
    GUI_RewardItemDirector::ReserveResourceDirector(gained, {.immediately = true, .oneByOne = false});
}
void followups::ShowGreetingCards(const DATA_BASE_INFO_ITEM& changed) {
    for (const auto& [content, count] : changed.m_diffamount) {
        const auto* const item =
            ObjID::GetCategory(content) == EnumCategory::Item
                ? COMMON_ITEM_INFO::Instance().GetTABLE(static_cast<std::int64_t>(ObjID::GetKIND(content)))
                : nullptr;
        // A card of 0 means that there is nothing to show: the content is no item, has no row or
        // card, or its count didn't rise.
        const std::int64_t card = item && count > 0 ? item->GrittingsCard : 0;
        // Read anew in each round, so a card pushed for an earlier item is seen here. Two items
        // with the same card thus queue it once.
        const auto waiting = SubSequentJobManager::AllWaiting<SubSequentJob_GrittingCard>();
        if (card == 0 || std::ranges::count(waiting, card, &SubSequentJob_GrittingCard::Kind)) continue;
        SubSequentJobManager::Push(SubSequentJob_GrittingCard{card});
    }
}

void followups::RememberMachineGun(const DATA_BASE_INFO_NANOMODE& mode) {
    // A repeated report of the same state must stop here, or it would set the notice again after
    // it had been changed elsewhere.
    if (mode.Kind == 0 || mode.State == LocalData::NanoModeOldState) return;
    LocalData::NanoModeOldState = mode.State;
    LocalData::NanoModeActiveNotice = mode.State;
}

// Applies what the server currently forbids this account. The most urgent block is shown last.
void followups::ApplyBlocks() {
    NetGame& session = NetGame::Instance();
    // The list is emptied first and then filled from the blocks in force, so a block that has
    // ended or been lifted doesn't linger.
    session.ClearActivatedBlock();
    const std::int64_t now = Util::ConvertDateTimeToUTCSeconds(RealTimer::UtcNow());
    // Both ends count: a block from 100 to 200 applies at 100 and at 200, but not at 201.
    auto blocks = User::BlockContainer().FindAll(
        [now](const InfoBlock& block) { return block.BeginTime <= now && now <= block.EndTime; });
    // Sorts by rising priority, so the highest comes last. Blocks of equal priority keep the
    // container's order.
    std::ranges::stable_sort(blocks, {}, [](const auto& block) { return block->Priority(); });
    for (const auto& block : blocks) {
        switch (block->BlockType) {
            case EnumBlockType::LoginBlock:
                // A login block is shown to the player but not added to the session's blocks,
                // unlike the two below.
                AccountManager::ShowBlockMsg(block->BlockType);
                break;
            case EnumBlockType::ChattingBlock:
                session.AddActivatedBlock(EnumNetBlockType::ChattingBlock, block->EndTime);
                break;
            case EnumBlockType::RefundBlock:
                session.AddActivatedBlock(EnumNetBlockType::RefundBlock, block->EndTime);
                // The move to the territory is asked for before the message, and skipped if the
                // player is there already.
                if (!GameFlow::IsAt(StageType::StageTerritory)) {
                    GameFlow::GoTo(StageType::StageTerritory);
                }
                AccountManager::ShowBlockMsg(block->BlockType);
                break;
            default:
                QDebug::LogError("Can't find a type {0}", block->BlockType);
        }
    }
}

}  // namespace game
