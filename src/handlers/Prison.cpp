// Captured heroes: those of other players whom the player holds, and his own whom others hold.
#include "core/content/Defines.h"
#include "core/events/Raise.h"
#include "core/text/Json.h"
#include "events/PlayEvents.h"
#include "handlers/OnRecvHandle.h"
#include "handlers/Store.h"
#include "model/User.h"
#include "model/base/PlunderContainer.h"
#include "model/heroes/HeroContainer.h"
#include "model/tasks/UserTimedTaskManager.h"
#include "net/Error.h"
#include "net/IPACKET_ERROR.h"
#include "net/NetErrorHelper.h"
#include "net/proto/GS_ATKPLUNDER.h"
#include "net/proto/GS_PLUNDER.h"
#include "net/proto/GS_PlUNDER.h"
#include "net/proto/GS_USE.h"
#include "world/sound/SoundManager.h"

namespace game {

// A prisoner whom the server no longer has is removed without a message to the player.
static bool IsRefused(const IPACKET_ERROR* error) {
    // No error, or one with another code, goes the usual way: ShowErrorMsg decides, and its result
    // tells the caller whether to stop.
    if (!error || static_cast<proto::Error>(error->code) != proto::Error::E_PLUNDER_NOT_FOUND) {
        return NetErrorHelper::ShowErrorMsg(error);
    }
    // With this code the description is JSON that names the prisoner by ContentID and DatabaseID,
    // the two parts his ObjID is built from.
    const Result<Json> prisoner = Json::Parse(error->desc);
    // A description that can't be parsed removes nobody, yet the action still counts as refused.
    if (!prisoner.Ok()) return true;
    User::PlunderContainer().Remove(
        ObjID(prisoner->At("ContentID").As<std::uint64_t>(), prisoner->At("DatabaseID").As<std::uint64_t>()));
    return true;
}

// Takes a reference, so Run deals with an error and IsRefused plays no part, unlike in the three
// handlers that follow.
void OnRecvHandle::GS_PLUNDER_EXPLOIT_ACK(const proto::GS_PLUNDER_EXPLOIT_ACK& message) {
    Store(message.AtkPlunders(), message.Asset(), message.Item(), message.NewMark());
}
void OnRecvHandle::GS_PLUNDER_LABOR_ACK(const proto::GS_PLUNDER_LABOR_ACK* message, const IPACKET_ERROR* error) {
    // IsRefused goes first because it may also remove the prisoner. An error with code 0 isn't
    // refused, and then the null message ends the handler.
    if (IsRefused(error) || !message) return;
    Store(message->AtkPlunders(), message->Asset(), message->Item(), message->NewMark());
}
void OnRecvHandle::GS_PLUNDER_PAROLE_ACK(const proto::GS_PLUNDER_PAROLE_ACK* message, const IPACKET_ERROR* error) {
    if (IsRefused(error) || !message) return;
    Store(message->AtkPlunders(), message->Asset(), message->NewMark());
}
void OnRecvHandle::GS_PLUNDER_BAIL_ACK(const proto::GS_PLUNDER_BAIL_ACK* message, const IPACKET_ERROR* error) {
    if (IsRefused(error) || !message) return;
    // The heroes go in before their timed tasks, so whatever reacts to the tasks finds the heroes
    // in their new state.
    Store(message->Heroes());
    User::UserTimedTaskManager().Update(message->TimedTasks());
    Store(message->Asset(), message->Item(), message->NewMark());
}
void OnRecvHandle::GS_PLUNDER_BAIL_REWARD_ACK(const proto::GS_PLUNDER_BAIL_REWARD_ACK& message) {
    Store(message.AtkPlunders(), message.Asset(), message.Item(), message.NewMark());
}
void OnRecvHandle::GS_PlUNDER_UPSERT_NFY(const proto::GS_PlUNDER_UPSERT_NFY& message) {
    Store(message.AtkPlunders(), message.Asset());
}
void OnRecvHandle::GS_PLUNDER_HERO_UPSERT_NFY(const proto::GS_PLUNDER_HERO_UPSERT_NFY& message) {
    Store(message.Heroes());
    User::UserTimedTaskManager().Update(message.TimedTasks());
}
void OnRecvHandle::GS_ATKPLUNDER_COORD_UPSERT_NFY(const proto::GS_ATKPLUNDER_COORD_UPSERT_NFY& message) {
    // Changes just the two coordinates inside the stored hero; his other fields keep their values.
    User::HeroContainer().Modify(ObjID(message.HeroID()), [&](HeroObj& hero) {
        hero.Warder.PosX = message.PosX();
        hero.Warder.PosY = message.PosY();
    });
}
void OnRecvHandle::GS_USE_SHIELD_AFTER_PAROLE_ACK(const proto::GS_USE_SHIELD_AFTER_PAROLE_ACK& message) {
    Store(message.AtkPlunders(), message.Asset(), message.Item(), message.TimedTask(), message.NewMark());
    // Raised after the stores, so a listener finds the items and the timed task of this answer
    // already in the model.
    Raise(USE_ITEM_EVENT{message.Consumption()});
    SoundManager::Play_SFX(Defines::SFX_UI_BUTTON_USE_SHIELD);
}

}  // namespace game
