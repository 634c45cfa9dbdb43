// What the player does in his territory besides building: sniper and machine gun, districts, animals and bombs.
#include <algorithm>

#include "core/events/Raise.h"
#include "data/local/LocalData.h"
#include "events/PlayEvents.h"
#include "handlers/OnRecvHandle.h"
#include "handlers/Rewards.h"
#include "handlers/Store.h"
#include "model/User.h"
#include "model/base/EmotionContainer.h"
#include "model/missions/SniperModeContainer.h"
#include "model/player/ResourcePointContainer.h"
#include "net/NetErrorHelper.h"
#include "net/proto/GS_ANIMAL.h"
#include "net/proto/GS_BOMB.h"
#include "net/proto/GS_DISTRICT.h"
#include "net/proto/GS_MACHINEGUN.h"
#include "net/proto/GS_SNIPERMODE.h"

namespace game {

void OnRecvHandle::GS_SNIPERMODE_SHOT_ACK(const proto::GS_SNIPERMODE_SHOT_ACK& message) {
    // Assets, rewards, buildings and marks are all in the model before the event with the combo
    // count goes out, so listeners can read the new state.
    Store(message.Asset());
    StoreFor(EnumCategory::GlobalSniperManager, message.Rewards());
    Store(message.Buildings(), message.NewMark());
    Raise(DATA_BASE_INFO_SNIPERMODE{message.ComboCnt()});
}
void OnRecvHandle::GS_MACHINEGUN_TUTORIAL_MODE_REWARD_ACK(
    const proto::GS_MACHINEGUN_TUTORIAL_MODE_REWARD_ACK& message) {
    Store(message.Tutorial(), message.Items());
}
void OnRecvHandle::GS_MACHINEGUN_MODE_REWARD_ACK(const proto::GS_MACHINEGUN_MODE_REWARD_ACK& message) {
    Store(message.Buildings());
    // The asset goes to its container by Update, not through Store, which would call Upsert on the
    // same container.
    User::ResourcePointContainer().Update(message.Asset());
    Store(message.Items());
    DISPATCH_NANOMODE_REWARD won;
    // Each reward is listed once, in the order of its first appearance: A, B, A becomes A, B. The
    // event is raised even if the list stays empty.
    for (const ObjID reward : message.Rewards()) {
        if (std::ranges::find(won.RewardList, reward) == won.RewardList.end()) won.RewardList.push_back(reward);
    }
    Raise(won);
}

void OnRecvHandle::GS_DISTRICT_UPDATE_NFY(const proto::GS_DISTRICT_UPDATE_NFY& message) {
    Store(message.District(), message.Building());
}
void OnRecvHandle::GS_DISTRICT_BATTLE_COMPLETE_ACK(const proto::GS_DISTRICT_BATTLE_COMPLETE_ACK* message,
                                                   const IPACKET_ERROR* error) {
    LocalData::WonDistrict = 0;  // also after a refusal: the server has answered
    if (NetErrorHelper::ShowErrorMsg(error) || !message) return;
    Store(message->Asset(), message->Item(), message->NewMark());
}

static std::vector<ObjID> ResourcesOf(const proto::List<proto::INFO_OBJID>& rewards) {
    std::vector<ObjID> resources;
    for (const ObjID reward : rewards) {
        // Only resources go into the events below. Order and repeated entries are kept, and
        // rewards of other categories are left out.
        if (reward.Category() == EnumCategory::Resource) resources.push_back(reward);
    }
    return resources;
}
void OnRecvHandle::GS_ANIMAL_SHOT_ACK(const proto::GS_ANIMAL_SHOT_ACK& message) {
    User::EmotionContainer().Refresh(message.Emotion());
}
void OnRecvHandle::GS_ANIMAL_REWARD_ACK(const proto::GS_ANIMAL_REWARD_ACK& message) {
    Store(message.Asset());
    // The emotions are refreshed before the event, so a listener who looks them up finds the state
    // after the reward.
    User::EmotionContainer().Refresh(message.Emotion());
    Raise(DATA_BASE_INFO_EMOTION_ANIMAL_REWARD{message.ObjID(), ResourcesOf(message.Rewards())});
}
void OnRecvHandle::GS_BOMB_REMOVAL_RESULT_ACK(const proto::GS_BOMB_REMOVAL_RESULT_ACK* message,
                                              const IPACKET_ERROR* error) {
    // Each path through this handler raises exactly one result event. A new return without one
    // would leave the listeners waiting.
    if (NetErrorHelper::ShowErrorMsg(error) || !message) {
        return Raise(DATA_BASE_INFO_EMOTION_BOMB_RESULT{});  // tells those who wait that it failed
    }
    Store(message->Asset());
    User::EmotionContainer().Refresh(message->Emotion());
    // Here the event carries the object, the result and the resources, while after a failure its
    // fields keep their defaults. Result is passed on as it came, so the listeners have to judge
    // it.
    Raise(DATA_BASE_INFO_EMOTION_BOMB_RESULT{message->ObjID(), message->Result(), ResourcesOf(message->Rewards())});
}

}  // namespace game
