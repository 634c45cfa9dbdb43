/*
 * Brings the server's answers about squads, units and secret operations into the model and then
 * tells the windows. Where a squad answer can carry an error, that is tested first; then squads
 * and units are stored with the containers' events held, and one event names the squads. Answers
 * about automatic squads also read and reset the shared time Util::AutoSquadsAsked to measure the
 * delay. A mission is known in two places, the mission container and the operation center, so
 * starting and ending one must change both.
 */
#include <algorithm>
#include <utility>

#include "core/EnumNames.h"
#include "core/QDebug.h"
#include "core/events/Raise.h"
#include "core/time/RealTimer.h"
#include "data/shown/LocalizedText.h"
#include "events/PlayEvents.h"
#include "events/UIEvents.h"
#include "events/jobs/RewardJobs.h"
#include "handlers/OnRecvHandle.h"
#include "handlers/Store.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/base/BuildingKinds.h"
#include "model/missions/UnitMissionContainer.h"
#include "model/troops/AutoSquads.h"
#include "model/troops/SquadContainer.h"
#include "model/troops/UnitContainer.h"
#include "model/troops/UnitSocketContainer.h"
#include "net/Error.h"
#include "net/IPACKET_ERROR.h"
#include "net/NetErrorHelper.h"
#include "net/messages/Take.h"
#include "net/proto/GS_SQUAD.h"
#include "net/proto/GS_UNIT.h"

namespace game {

// Squads. One event tells windows about all changes of a message.

static bool IsRefused(const IPACKET_ERROR* error) {
    if (!NetErrorHelper::ShowErrorMsg(error)) return false;
    // Windows learn from this event that their change was refused. A protocol block is the
    // exception: it still counts as refused but raises no event.
    if (!Is(error, proto::Error::E_SERVER_PROTOCOL_BLOCK)) Raise(GameEvent::ID::SQUAD_UPDATE_ERR);
    return true;
}
template <class Squads>
static std::vector<ObjID> IDsOf(const Squads& squads) {
    std::vector<ObjID> ids;
    // The ids keep the order of the message, and an empty list gives an empty result.
    for (const auto& squad : squads) ids.emplace_back(squad.GameObjID());
    return ids;
}
template <class Message>
static std::vector<ObjID> StoreSquads(const Message& message) {
    auto& squads = User::SquadContainer();
    auto& units = User::UnitContainer();
    // Both containers are filled before the caller raises its own event, so no window sees new
    // squads beside old units. The ids returned are meant for that event.
    squads.LockGameEvent([&] { squads.Upsert(message.Squads()); });
    units.LockGameEvent([&] { units.Upsert(message.Units()); });
    return IDsOf(message.Squads());
}

void OnRecvHandle::GS_SQUAD_REGISTER_ACK(const proto::GS_SQUAD_REGISTER_ACK* message, const IPACKET_ERROR* error) {
    // IsRefused stands first, so that an error is reported even without a message. StoreSquads
    // runs while the event is being built, which means the model is up to date before Raise is
    // called.
    if (!IsRefused(error) && message) Raise(SQUAD_UPDATE{StoreSquads(*message), false});
}
void OnRecvHandle::GS_SQUAD_UNREGISTER_ACK(const proto::GS_SQUAD_UNREGISTER_ACK* message, const IPACKET_ERROR* error) {
    // The flag is true only for squads that were unregistered; the other handlers that raise
    // SQUAD_UPDATE pass false.
    if (!IsRefused(error) && message) Raise(SQUAD_UPDATE{StoreSquads(*message), true});
}
void OnRecvHandle::GS_SQUAD_DEFENCE_ACK(const proto::GS_SQUAD_DEFENCE_ACK& message) {
    auto& squads = User::SquadContainer();
    // This answer brings squads without units, and no SQUAD_UPDATE follows it.
    squads.LockGameEvent([&] { squads.Upsert(message.Squads()); });
}

void OnRecvHandle::GS_SQUAD_AUTO_ACK(const proto::GS_SQUAD_AUTO_ACK* message, const IPACKET_ERROR* error) {
    // The time of the request is taken and reset in one step, before any return. Otherwise a
    // refused answer would leave its time behind, to be measured against a later one.
    const DateTime asked = std::exchange(Util::AutoSquadsAsked, {});
    if (IsRefused(error)) {
        // A protocol block is neither logged nor reported, just as IsRefused raises no event for
        // it.
        if (Is(error, proto::Error::E_SERVER_PROTOCOL_BLOCK)) return;
        QDebug::LogError("GS_SQUAD_AUTO_ACK err paket ErrCode : {0}", EnumText(static_cast<proto::Error>(error->code)));
        return Util::ReportAutoSquads("GS_SQUAD_AUTO_ACK err paket ErrCode");
    }
    if (!message) return;
    const TimeSpan delay = RealTimer::UtcNow() - asked;
    // A default time means that no request was noted, so there is no delay to measure. Asked at
    // 10:00:00 and answered at 10:00:06, the answer is reported with 6 seconds; exactly 5 seconds
    // are reported too. The squads are stored in either case.
    if (asked != DateTime() && delay >= 5s) {
        Util::ReportAutoSquads("GS_SQUAD_AUTO_ACK DelayTime Previous Container Upsert",
                               {{"Delay Time", std::to_string(std::chrono::duration<double>(delay).count())}});
    }
    Raise(SQUAD_UPDATE_AUTO{StoreSquads(*message)});
}

// Units. The description of an error may be the key of a text.

static bool ShowDescribed(const IPACKET_ERROR* error) {
    // A null error or an empty description gives an empty string, so Util::Text is never asked for
    // an empty key.
    return NetErrorHelper::ShowErrorMsg(error, error && !error->desc.empty() ? Util::Text(error->desc) : std::string());
}
void OnRecvHandle::GS_UNIT_STAT_ENHANCE_ACK(const proto::GS_UNIT_STAT_ENHANCE_ACK* message,
                                            const IPACKET_ERROR* error) {
    if (!ShowDescribed(error) && message) {
        Store(message->UnitStat(), message->Asset(), message->Item(), message->NewMark());
    }
}
void OnRecvHandle::GS_UNIT_SOCKET_CHANGE_ACK(const proto::GS_UNIT_SOCKET_CHANGE_ACK* message,
                                             const IPACKET_ERROR* error) {
    if (!ShowDescribed(error) && message) User::UnitSocketContainer().Upsert(message->UnitSocket());
}
void OnRecvHandle::GS_UNIT_SOCKET_SLOT_NFY(const proto::GS_UNIT_SOCKET_SLOT_NFY& message) {
    // Store has no overload for sockets, so their container is called directly.
    User::UnitSocketContainer().Upsert(message.UnitSocket());
    Store(message.NewMarks());
}

// Secret operations. The operation center knows which heroes are on them.

template <class Change>
static void ChangeCenter(const Change& change) {
    auto& buildings = User::BuildingContainer();
    const auto center = buildings.FindBuilding(eBuildingKind::OPERATIONCENTER);
    // Without an operation center the change is silently dropped, and the mission container alone
    // knows of the mission.
    if (!center) return;
    buildings.LockGameEvent([&] {
        // The cast relies on the lookup above: the building was found by the kind OPERATIONCENTER.
        // Another kind must not be passed through here.
        buildings.Modify(center->MyObjID, [&](BuildingObj& it) { change(static_cast<OperationBuildingObj&>(it)); });
    });
}
void OnRecvHandle::GS_UNIT_MISSION_ACK(const proto::GS_UNIT_MISSION_ACK& message) {
    auto& missions = User::UnitMissionContainer();
    missions.Upsert(message.UnitMissions());
    // An empty list also means that no start event is raised.
    if (message.UnitMissions().empty()) return;
    // Only missions added by the Upsert above are counted, so heroes of a mission that was already
    // known don't join twice. No other Upsert on this container may come between the two.
    for (const auto& mission : missions.LastHandledObjs(eObjState::Added)) {
        ChangeCenter([&](OperationBuildingObj& center) { center.JoinOperationMission(mission->JoinUnit_list); });
    }
    Raise(UI_OPERATION_MISSION_START{message.KIND()});
}

// Removes the mission and returns it, or null when it wasn't known.
static Ptr<const UnitMissionObj> EndMission(const ObjID& id) {
    auto& missions = User::UnitMissionContainer();
    // The mission is fetched before Remove, since its id finds nothing afterwards. The pointer
    // keeps it alive for the list of heroes here and for the caller.
    const auto mission = missions.GetData(id);
    missions.Remove(id);
    if (mission) {
        ChangeCenter([&](OperationBuildingObj& center) { center.EnterOperationMission(mission->JoinUnit_list); });
    }
    return mission;
}
void OnRecvHandle::GS_UNIT_MISSION_CANCEL_ACK(const proto::GS_UNIT_MISSION_CANCEL_ACK& message) {
    // The building is stored before EndMission, so that the heroes' return is entered into the new
    // record and not overwritten by it.
    Store(message.Building());
    EndMission(message.MissionObjID());
    Raise(UI_OPERATION_MISSION_CANCEL{message.MissionObjID()});
}
void OnRecvHandle::GS_UNIT_MISSION_REFRESH_ACK(const proto::GS_UNIT_MISSION_REFRESH_ACK& message) {
    Store(message.Asset(), message.Item());
    User::BuildingContainer().Upsert(message.Building());
    Store(message.NewMark());
    Raise(GameEvent::ID::UI_OPERATION_MISSION_REFRESH);
}

static std::vector<ObjID> EachOnce(const proto::List<proto::INFO_OBJID>& records) {
    std::vector<ObjID> ids;
    for (const ObjID id : records) {
        // Of equal ids only the first is kept: A, B, A becomes A, B.
        if (std::ranges::find(ids, id) == ids.end()) ids.push_back(id);
    }
    return ids;
}
void OnRecvHandle::GS_UNIT_MISSION_REWARD_ACK(const proto::GS_UNIT_MISSION_REWARD_ACK& message) {
    // The buildings go first here too, ahead of the change that EndMission makes to the operation
    // center.
    Store(message.Building(), message.Asset(), message.Item(), message.NewMark(), message.Heroes(), message.Squads(),
          message.Units());
    const auto rewards = EachOnce(message.Rewards());
    // The mission is removed here, but its kind and heroes are still needed for the job below.
    const auto mission = EndMission(message.MissionObjID());
    // The rewards are copied into this job, because the next one needs them again. This one is
    // pushed first, and not at all if there are no rewards.
    if (!rewards.empty()) SubSequentJobManager::Push(SubSequentJob_RewardItem{.RewardItems = rewards});
    // An unknown mission only costs this job. The rewards are stored and the squads announced all
    // the same.
    if (mission) {
        SubSequentJobManager::Push(SubSequentJob_SecretOperationReward{static_cast<std::uint64_t>(mission->Kind),
                                                                       rewards, EachOnce(message.AddRewards()),
                                                                       mission->JoinUnit_list});
    }
    Raise(SQUAD_UPDATE{IDsOf(message.Squads()), false});
}

}  // namespace game
