/*
 * Shows the player a completed trigger event as a cutscene, an NPC's talk or a popup with rewards,
 * depending on its table row. AddNoticeData makes that choice; UpdateClientTriggerEvent feeds it
 * with events that the client finds by itself in the table. The set m_notices holds the events
 * being shown, so that a second report of the same event is dropped. For a server event the id
 * stays there until FinishiShowData removes it and asks for the reward.
 */
#include "events/jobs/TriggerEventManager.h"

#include <algorithm>

#include "core/QDebug.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_TRIGGEREVENT_INFO.h"
#include "events/jobs/StoryJobs.h"
#include "model/User.h"
#include "model/missions/TriggerEventContainer.h"
#include "requests/Events.h"
#include "requests/FunnelLog.h"
#include "ui/guides/GUI_Talk.h"
#include "ui/shop/GUI_BoxPackagePopup.h"
#include "ui/system/GUIScene.h"

namespace game {

// The server doesn't know the trigger events that the client has raised itself.
static bool IsOfServer(const ObjID& trigger) {
    return trigger.Category() == EnumCategory::TriggerEvent;
}

void TriggerEventManager::AddNoticeData(const TriggerEventObj& trigger, CompletedCallback completed, StageType stage) {
    const ObjID id = trigger.MyObjID;
    if (trigger.State != EnumMissionState::MissionCompleted || ContainNotice(id)) return;
    const auto* const row = COMMON_TRIGGEREVENT_INFO::Instance().GetTABLE(static_cast<std::int64_t>(id.KIND()));
    if (!row) return;
    // The id must be in the set before anything is shown: ShowRewards may finish at once, and
    // FinishiShowData sends the request only if it finds the id to erase.
    m_notices.insert(id);
    if (!row->CutScene.empty()) {
        // Runs when the cutscene job ends, so it holds copies and goes through Instance(). A
        // server event's id stays in the set here.
        const auto end = [id, completed](bool triggered) {
            if (!IsOfServer(id)) Instance().RemoveNoticeData(id);
            completed(triggered);
        };
        SubSequentJobManager::Push(SubSequentJob_TriggerCutScene{static_cast<std::uint64_t>(row->KIND), row->NoticeKIND,
                                                                 row->PrevNoticeKIND, end, stage});
    } else if (!GUI_Talk::TalksOf(row->NoticeKIND).empty()) {
        SubSequentJobManager::Push(SubSequentJob_NPCNotice{.npcNoticeKIND = row->NoticeKIND,
                                                           .TriggerKIND = IsOfServer(id) ? id.ContentID() : 0});
        Util::SendFunnelLog(ObjID(id.KIND()));
        if (!IsOfServer(id)) RemoveNoticeData(id);
    } else {
        ShowRewards(id);
    }
}

GUI_BoxPackagePopup* TriggerEventManager::ShowRewards(const ObjID& trigger) {
    const auto* const row = COMMON_TRIGGEREVENT_INFO::Instance().GetTABLE(static_cast<std::int64_t>(trigger.KIND()));
    if (row && !row->Rewards.empty()) {
        const auto ask = [trigger] { Instance().FinishiShowData(trigger); };
        auto* const popup = Open<GUI_BoxPackagePopup>(
            {.title = Util::Text("COMMON_POPUP_NPCNOTICE_REWARD_TITLE"),
             .contents = {{.items = {row->Rewards.begin(), row->Rewards.end()}, .isUnpacked = false}},
             .onClosed = ask});
        // Without rewards or without a popup, nothing will call onClosed, so the event is finished
        // right below instead.
        if (popup) return popup;
    }
    FinishiShowData(trigger);
    return nullptr;
}

void TriggerEventManager::FinishiShowData(const ObjID& trigger) {
    // erase returns 0 for an id that is already gone, so a repeated call sends no second request.
    if (m_notices.erase(trigger) && IsOfServer(trigger)) SendHandle::SendGS_TRIGGEREVENT_REWARD_REQ(trigger);
}

bool TriggerEventManager::UpdateClientTriggerEvent(EnumMissionCategory category, std::uint64_t value,
                                                   const CompletedCallback& completed, StageType stage) {
    const auto rows =
        COMMON_TRIGGEREVENT_INFO::Instance().GetClientTriggerList(ObjID(EnumCategory::Commander, User::UserLevel()));
    if (rows.empty()) {
        completed(false);
        return false;
    }
    if (category != EnumMissionCategory::DistrictFinish && category != EnumMissionCategory::MissionComplete) {
        QDebug::LogError("No trigger event waits for a mission of the category {0}.", category);
        return false;
    }
    // Category and value are packed into one number, so a row matches only if both agree.
    const std::uint64_t condition = ObjID::MakeContentID(category, value);
    const auto found =
        std::ranges::find_if(rows, [&](const auto* row) { return row->CompleteCondition.ContentID() == condition; });
    if (found == rows.end()) return false;
    TriggerEventObj trigger(ObjID(static_cast<std::uint64_t>((*found)->KIND)));
    // AddNoticeData ignores events in other states.
    trigger.State = EnumMissionState::MissionCompleted;
    AddNoticeData(trigger, completed, stage);
    // Says that a row matched; AddNoticeData may still have dropped the event as one already being
    // shown.
    return true;
}

}  // namespace game
