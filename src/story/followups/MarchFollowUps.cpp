/*
 * Turns changes in marches, battles and outposts into something the player hears or sees: an offer
 * to step into a battle, other music, a squad notice or a toast. The functions keep no state of
 * their own: they read the change they are given, compare it with the field and user containers,
 * and stop early when the stage or the march doesn't fit. Squad notices go through Tell into the
 * squad container's queue. An intervention offer becomes a queued job instead, which looks its
 * march up again before it opens a popup.
 */
#include <algorithm>

#include "core/GameFlow.h"
#include "core/events/Raise.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "engine/Frame.h"
#include "events/BattleEvents.h"
#include "events/ClientEvents.h"
#include "events/jobs/BattleJobs.h"
#include "model/User.h"
#include "model/events/PresentConditionManager.h"
#include "model/field/FODIsle.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "model/field/FieldRules.h"
#include "model/field/FieldTaskContainer.h"
#include "model/heroes/HeroContainer.h"
#include "model/player/UserBaseData.h"
#include "model/troops/SquadContainer.h"
#include "story/followups/FollowUps.h"
#include "ui/messages/ToastMessage.h"

namespace game {
using Notice = SquadNoticeQueueData;

// The offer holds the defender's ID and not the task's, so the march is found again through its
// target. If that march is gone the answer is false; a result of 0 from the check means that entry
// is possible.
static bool CanStillEnter(const SubSequentJob_BattleIntervention& offer) {
    const auto march = Field::FieldTaskContainer().GetDataByDefenderTargetID(offer.targetOID);
    return march && Util::CanFieldEnterBattle(march->MyObjID, true) == 0;
}
void followups::OfferIntervention(const DATA_BASE_INFO_FIELDTASK_MINE& event) {
    constexpr double kShown = 3;
    const auto march = Field::FieldTaskContainer().GetData(event.fieldTaskID);
    // A march that was in BattleThreadWait before this change brings no new offer.
    const bool hasJustBegun = march && march->OldFieldTaskState != EnumFieldTaskState::BattleThreadWait;
    if (!hasJustBegun || Util::CanFieldEnterBattle(event.fieldTaskID, true) != 0) return;
    // The job's IsReady holds the popup back until fShowTime: an offer made at frame time 100
    // becomes ready at 103.
    const SubSequentJob_BattleIntervention offer{.targetOID = march->DefenderID,
                                                 .targetOnwnerID = march->AttackerID,
                                                 .targetLevel = march->MonsterInfo().Level,
                                                 .fShowTime = engine::frame().time + kShown};
    // One waiting offer is enough. A new one is pushed if none waits, overwrites the waiting one
    // if that battle can't be entered any more, and is dropped otherwise.
    auto* const waiting = SubSequentJobManager::Waiting<SubSequentJob_BattleIntervention>();
    if (!waiting) return SubSequentJobManager::Push(offer);
    if (!CanStillEnter(*waiting)) *waiting = offer;
}

void followups::ChangeFieldMusic(const DATA_BASE_INFO_FIELDTASK& changed) {
    // The changed data may hold null marches, so the pointer is tested before the owner.
    const auto isTurn = [](const auto& entry) {
        const auto& march = entry.second;
        if (!march || march->OwnerID != User::ObjID()) return false;
        const bool isRally =
            march->IsRallyType() && (march->IsChangedTo_RallyLeader_WaitRally() ||
                                     march->IsChangedTo_RallyMember_GoToRallyPoint() || march->IsChangedTo_Finish());
        return isRally || march->IsChangedTo_BattleState() || march->IsBattleResultWin() || march->IsBattleResultLose();
    };
    // However many of the player's marches take a turn in the same change, none_of lets through a
    // single music event.
    if (!GameFlow::IsAt(StageType::StageField) || std::ranges::none_of(changed.dicChangedData, isTurn)) return;
    Raise(GameEvent::ID::BGM_STAGE_PLAY, USE_BGM_EVENT{BGMSound("", 0.3f, 0.3f, 0.5f, true)});
}

static void Tell(Notice::State state, std::int32_t hero) {
    User::SquadContainer().AddSquadNoticeQueueData({state, hero});
}
static void ToastReturn(std::int64_t heroKind) {
    const auto* const hero = COMMON_HERO_INFO::Instance().GetDEFAULT(heroKind);
    if (!hero) return;
    ToastMessage::ShowWithIcon(Util::TextFormat("COMMON_UI_NUDGE_RETURN", Util::Text(hero->Name)),
                               std::string(hero->RoundPortraitSpriteKey));
}
void followups::TellWhoIsBack(const DATA_BASE_INFO_FIELDTASK& changed) {
    if (!GameFlow::IsAt(StageType::StageTerritory)) return;
    const auto board = static_cast<PresentConditionManager::eState>(User::UserBaseData().PresentConditionState);
    for (const auto& [id, march] : changed.dicChangedData) {
        if (!march || march->OwnerID != User::ObjID() || !march->IsTaskKind_Battle()) continue;
        // Both conditions must hold, so a march that is home but still has a relay action to
        // finish isn't reported yet.
        const bool isBack = march->IsArrivedAtHome() && march->IsFinishRelayAction();
        if (!isBack && !march->IsChangedTo_RallyMember_WaitRally()) continue;
        // With the board open, returns and rally joins both go to its queue. With it closed, a
        // return gets a toast and a rally join gets nothing.
        if (board == PresentConditionManager::eState::Open) {
            Tell(isBack ? Notice::State::IsArrivedAtHome : Notice::State::IsRallyJoinComplete, march->MainHero);
        } else if (isBack) {
            ToastReturn(march->MainHero);
        }
    }
}
void followups::TellWhoWon(const BATTLE_FINISH_RESULT_SQUAD& battle) {
    const auto march = Field::FieldTaskContainer().GetData(battle.FieldTaskID);
    if (!march || !GameFlow::IsAt(StageType::StageTerritory)) return;
    const auto state = battle.bWin ? Notice::State::IsBattleResultWin : Notice::State::IsBattleResultLose;
    // In a rally led by someone else the player's hero isn't the march's main hero, so the
    // members' own tasks are searched for his. If he has none there, nothing is told.
    if (!march->IsRallyType() || march->OwnerID == User::ObjID()) return Tell(state, march->MainHero);
    for (const auto& member : Field::FieldTaskContainer().GetDataByRallyLeaderTaskID(march->MyObjID)) {
        if (member->OwnerID == User::ObjID()) Tell(state, member->MainHero);
    }
}

void followups::TellOutpostIsBuilt(const DATA_BASE_INFO_FIELD_OBJECT& changed) {
    if (!GameFlow::IsAt(StageType::StageTerritory)) return;
    for (const auto& [id, before] : changed.foDataPrevOutpost) {
        const auto outpost = Field::FieldObjectContainer().GetData<FODIsleOutpost>(id);
        // The change carries the former status and the container the present one. Both are
        // compared, so an outpost that was Active before and still is doesn't count as newly
        // built.
        const bool isBuilt = outpost && outpost->OwnerID == User::ObjID() &&
                             before.status == EnumOutpostStatus::Constructing &&
                             outpost->Status == EnumOutpostStatus::Active;
        if (!isBuilt) continue;
        // Stays 0 if no squad has a host that is found among the heroes; the notice is queued all
        // the same.
        std::int32_t hero = 0;
        for (const auto& [squadID, squad] : User::SquadContainer().Repository()) {
            const auto leader = squad->HostID.IsEmpty() ? nullptr : User::HeroContainer().GetHeroBySquadID(squadID);
            if (!leader) continue;
            hero = static_cast<std::int32_t>(leader->MyObjID.KIND());
            break;
        }
        Tell(Notice::State::IsConstructComplete, hero);
    }
}

}  // namespace game
