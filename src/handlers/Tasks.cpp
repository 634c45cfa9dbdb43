// Timed tasks that the player speeds up.
#include <cstdlib>

#include "core/content/Defines.h"
#include "core/content/ObjIDAnalyzer.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "handlers/OnRecvHandle.h"
#include "handlers/Store.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/player/AdHistoryContainer.h"
#include "model/tasks/UserTimedTaskManager.h"
#include "model/troops/SquadContainer.h"
#include "model/troops/UnitContainer.h"
#include "net/Error.h"
#include "net/IPACKET_ERROR.h"
#include "net/NetErrorHelper.h"
#include "net/proto/GS_TIMEDTASK.h"
#include "net/proto/INFO_ADVERTISE.h"
#include "ui/messages/ToastMessage.h"
#include "world/sound/SoundManager.h"

namespace game {

// A task that has ended meanwhile can't be sped up any more. The player needn't be told that.
static bool Refuses(const void* message, const IPACKET_ERROR* error) {
    // This comes before ShowErrorMsg, which would tell the player. The result is still true, so
    // the handler stops without storing anything.
    if (error && error->code == static_cast<std::int32_t>(proto::Error::E_TIMEDTASK_NOT_CHANGED)) return true;
    // After a false result the message is known not to be null, and handlers rely on that. Only
    // the pointer is tested, so const void* serves every type of message.
    return NetErrorHelper::ShowErrorMsg(error) || !message;
}

// Unlike the StoreTasks of Store.h, this one takes the whole message, because the stamp comes from
// its TimeStamp() and not from the end of the task.
template <class Message>
static void StoreTasks(const Message& message, bool handOver) {
    User::UserTimedTaskManager().Update(
        message.TimedTask(), [&](eObjContainerProcess step, const std::int64_t&, const Ptr<UserTimedTaskObj>& task) {
            // Other steps of the update are passed over, so the stamp is set once the new record
            // is in the task.
            if (step != eObjContainerProcess::PostUpserted) return;
            task->SetAccelTimeStamp(message.TimeStamp());
            // The stamp is set above, before the task is asked whether the acceleration has
            // finished it. A task that still has time left, or whose acceleration isn't one of a
            // product, leaves its building alone.
            if (!handOver || !task->FinishedByAccel() || !task->AccelerationOfProduct()) return;
            // The building will hand over its goods by itself, as soon as they are finished.
            auto& buildings = User::BuildingContainer();
            // TargetObjID names the building that the task belongs to. Its change is made with the
            // container's events held.
            buildings.LockGameEvent([&] {
                buildings.Modify(task->TargetObjID, [](BuildingObj& building) { building.AllowAutoAssign = true; });
            });
        });
}

void OnRecvHandle::GS_TIMEDTASK_ACCELERATION_ACK(const proto::GS_TIMEDTASK_ACCELERATION_ACK* message,
                                                 const IPACKET_ERROR* error) {
    if (Refuses(message, error)) return;
    SoundManager::Play_SFX(Defines::SFX_UI_BUTTON_USE_ITEM);
    // Assets and items go in first, then the task and at last the marks. The callback of
    // StoreTasks may change a building on the way.
    Store(message->Asset(), message->Item());
    StoreTasks(*message, true);
    Store(message->NewMark());
}
void OnRecvHandle::GS_TIMEDTASK_FINISH_ACK(const proto::GS_TIMEDTASK_FINISH_ACK* message, const IPACKET_ERROR* error) {
    // This goes the same way as an acceleration, only without the sound.
    if (Refuses(message, error)) return;
    Store(message->Asset(), message->Item());
    StoreTasks(*message, true);
    Store(message->NewMark());
}
void OnRecvHandle::GS_TIMEDTASK_FINISH_HERO_HEAL_ACK(const proto::GS_TIMEDTASK_FINISH_HERO_HEAL_ACK& message) {
    Store(message.Asset(), message.Item());
    // With false, the tasks get their stamp but no building is allowed to assign by itself.
    StoreTasks(message, false);
    Store(message.NewMark());
    // Without this flag the squads and units of the message are left unused.
    if (!message.SetAutoRegistUnit()) return;
    // Windows hear of both lists together, with the next update.
    User::SquadContainer().LockGameEvent([&] { User::SquadContainer().Upsert(message.Squads()); });
    User::UnitContainer().LockGameEvent([&] { User::UnitContainer().Upsert(message.Units()); });
}

void OnRecvHandle::GS_TIMEDTASK_AD_ACCELERATION_NFY(const proto::GS_TIMEDTASK_AD_ACCELERATION_NFY* message,
                                                    const IPACKET_ERROR* error) {
    if (Refuses(message, error)) return;
    SoundManager::Play_SFX(Defines::SFX_UI_BUTTON_USE_ITEM);
    // The history is brought up to date first, because the reward is asked from AdHistoryContainer
    // below.
    User::AdHistoryContainer().Upsert(message->AdvertiseReward());
    StoreTasks(*message, true);
    Store(message->NewMark());

    const ObjID reward = AdHistoryContainer::GetCurAdvertiseReward(EnumAdvertiseType::Accelerator);
    const auto* const item = COMMON_ITEM_INFO::Instance().GetTABLE(static_cast<std::int64_t>(reward.KIND()));
    // An empty reward or one without a table row only costs the toast. Everything has been stored
    // by now.
    if (reward.IsEmpty() || !item) return;
    const std::int64_t seconds =
        ObjIDAnalyzer::FindValueInProperties(item->Properties, EnumCategory::Accelerator, EnumAcceleration::Common);
    // The sign is dropped and the division leaves whole minutes: 1800 and -1800 both show 30, and
    // 90 shows 1.
    ToastMessage::Show(Util::TextFormat("COMMON_UI_BUTTON_WORK_BUNDLE_SPEED_UP_05", std::abs(seconds / 60)));
}
void OnRecvHandle::GS_TIMEDTASK_HOT_TIME_NFY(const proto::GS_TIMEDTASK_HOT_TIME_NFY& message) {
    // No callback is given, so these tasks get no acceleration stamp here and no building is
    // touched.
    User::UserTimedTaskManager().Upsert(message.TimedTask());
}

}  // namespace game
