// Rewards for adverts. The server first lets the player start an advert, then hears that he saw it to the end, and pays
// the reward.
#include "core/events/Raise.h"
#include "core/time/RealTimer.h"
#include "data/local/LocalData.h"
#include "data/shown/LocalizedText.h"
#include "events/UIEvents.h"
#include "handlers/OnRecvHandle.h"
#include "handlers/Store.h"
#include "model/User.h"
#include "model/player/AdHistoryContainer.h"
#include "net/NetErrorHelper.h"
#include "net/proto/GS_ADVERTISE.h"
#include "net/proto/INFO_ADVERTISE.h"
#include "platform/shop/AdvertiseManager.h"
#include "requests/FunnelLog.h"
#include "ui/events/GUI_AdEventNoticePopup.h"
#include "ui/messages/ToastMessage.h"
#include "ui/system/GUIScene.h"

namespace game {

// Follow and the limited reward handler call this when an advert is over, and Take calls it on a
// refusal. Start leaves the buttons alone, as the advert is only about to run.
static void ReleaseButtons() {
    Raise(GameEvent::ID::UI_ADVERTISE_BUTTON_DISENABLE_RELEASE);
}

// Stores the answer. None: the server has refused.
template <class Message>
static EnumAdCommand Take(const Message* message, const IPACKET_ERROR* error) {
    LocalData::InitAdInfo();  // answered, so it needn't be asked for again after a restart
    // ShowErrorMsg stands first so that an error is shown even if there is no message. Past this
    // check the message isn't null, which the callers rely on when they read it after Start or
    // Complete.
    if (NetErrorHelper::ShowErrorMsg(error) || !message) {
        ReleaseButtons();
        return EnumAdCommand::None;
    }
    // The history is updated for each accepted command, Start included, before the caller decides
    // what to do next.
    User::AdHistoryContainer().Upsert(message->AdvertiseReward());
    Raise(DATA_BASE_INFO_ADVERTISE_REWARD::ID);
    // The number is cast without a range check. A command that Follow doesn't know ends in its
    // default branch.
    return static_cast<EnumAdCommand>(message->Command());
}
// Plays a film, or shows banners if there is none. `subContentID` is the mission that is rewarded, or the task that is
// sped up.
static void Play(const proto::INFO_ADVERTISE_REWARD* advert, std::int64_t subContentID = 0) {
    // Without an advert record the banners keep their default type, KIND and owner, and carry just
    // the sub content ID.
    GUI_AdEventNoticePopup::PARAM banners{.nSubContentID = subContentID};
    if (advert) {
        banners.eAdType = static_cast<EnumAdvertiseType>(advert->AdvertiseType());
        banners.nKIND = advert->AdvertiseKind();
        banners.nOwnerContentID = static_cast<std::int64_t>(ObjID(advert->AdvertiseRewardID()).DatabaseID());
    }
    // The lambda holds its own copy of the parameters, so it can still run after Play has
    // returned.
    AdvertiseManager::ShowAD([banners] { Open<GUI_AdEventNoticePopup>(banners); });
}
// One body serves several answers, which differ only in their message type. The limited and
// mission answers need other steps and call Take themselves.
template <class Message>
static void Follow(const Message* message, const IPACKET_ERROR* error) {
    switch (Take(message, error)) {
        case EnumAdCommand::Start:
            // Decided while compiling: a message type without TaskUID() takes the other branch,
            // and the call that it couldn't compile is dropped. There subContentID stays 0.
            if constexpr (requires { message->TaskUID(); })
                return Play(message->AdvertiseReward(), message->TaskUID());
            else
                return Play(message->AdvertiseReward());
        case EnumAdCommand::Complete:
            return ReleaseButtons();
        case EnumAdCommand::Reward:
            ToastMessage::Show(Util::Text("COMMON_MARKET_FREE_AD_GET_REWARD"));
            return ReleaseButtons();
        // A refusal lands here as None. Take has already shown the error and released the buttons,
        // so nothing is left to do.
        default:
            return;
    }
}

void OnRecvHandle::GS_ADVERTISE_REWARD_ACK(const proto::GS_ADVERTISE_REWARD_ACK* message, const IPACKET_ERROR* error) {
    Follow(message, error);
}
void OnRecvHandle::GS_ADVERTISE_ITEM_REWARD_ACK(const proto::GS_ADVERTISE_ITEM_REWARD_ACK* message,
                                                const IPACKET_ERROR* error) {
    Follow(message, error);
}
void OnRecvHandle::GS_ADVERTISE_DOUBLE_REWARD_ACK(const proto::GS_ADVERTISE_DOUBLE_REWARD_ACK* message,
                                                  const IPACKET_ERROR* error) {
    Follow(message, error);
}
void OnRecvHandle::GS_ADVERTISE_ACCEL_REWARD_ACK(const proto::GS_ADVERTISE_ACCEL_REWARD_ACK* message,
                                                 const IPACKET_ERROR* error) {
    Follow(message, error);
}
void OnRecvHandle::GS_ADVERTISE_LIMITED_REWARD_ACK(const proto::GS_ADVERTISE_LIMITED_REWARD_ACK* message,
                                                   const IPACKET_ERROR* error) {
    const EnumAdCommand command = Take(message, error);
    // Start comes only from a message that exists, so the order of the conditions keeps a null
    // message from being read. The advert plays only if AdViewState is set too.
    if (command == EnumAdCommand::Start && message->AdViewState()) Play(message->AdvertiseReward());
    if (command != EnumAdCommand::Complete) return;
    Util::SendFunnelLog(std::int64_t{301080});
    ToastMessage::Show(Util::Text("COMMON_ADVERTISING_LIMITED_REWARD_GET"));
    ReleaseButtons();
}
void OnRecvHandle::GS_ADVERTISE_MISSION_REWARD_ACK(const proto::GS_ADVERTISE_MISSION_REWARD_ACK* message,
                                                   const IPACKET_ERROR* error) {
    const EnumAdCommand command = Take(message, error);
    if (command == EnumAdCommand::Start) Play(message->AdvertiseReward(), message->MissionID());
    if (command != EnumAdCommand::Complete) return;
    // The event names the mission by its KIND, so that is taken out of the full ID. Listeners tell
    // this reward from an ordinary one by IsADReward.
    Raise(UI_MISSION_REWARD_RECEIVE{
        .type = EnumMissionType::CharpterMission,
        .KIND = static_cast<std::int64_t>(ObjID::GetKIND(static_cast<std::uint64_t>(message->MissionID()))),
        .IsADReward = true});
}

// What the player has seen

void OnRecvHandle::GS_ADVERTISE_REFRESH_ACK(const proto::GS_ADVERTISE_REFRESH_ACK& message) {
    auto& history = User::AdHistoryContainer();
    // The time is noted even if the answer brings nothing new, hence before the return below.
    history.SetLastRefreshTime(RealTimer::UtcNow());
    if (message.Refresh() <= 0) return;
    // Upsert adds or replaces records but doesn't drop old ones, so the history has to be emptied
    // first.
    history.Clear();
    history.Upsert(message.AdvertiseReward());
    Raise(DATA_BASE_INFO_ADVERTISE_REWARD::ID);
}
void OnRecvHandle::GS_ADVERTISE_REFRESH_NFY(const proto::GS_ADVERTISE_REFRESH_NFY& message) {
    auto& history = User::AdHistoryContainer();
    if (message.NeedRefresh()) {
        // A needed refresh also forgets the confirmed adverts, which the answer above leaves
        // untouched. Both are cleared before the new records come in.
        history.ClearConfirmedAD();
        history.Clear();
    }
    history.Refresh(message.AdvertiseReward());
    Raise(DATA_BASE_INFO_ADVERTISE_REWARD::ID);
}
void OnRecvHandle::GS_ADVERTISE_REWARD_NEWMARK_ACK(const proto::GS_ADVERTISE_REWARD_NEWMARK_ACK& message) {
    User::AdHistoryContainer().InsertConfirmedAD(message.ConfirmID());
}

}  // namespace game
