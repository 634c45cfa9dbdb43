// The alliance that the player's guild belongs to.
#include "core/events/Raise.h"
#include "core/text/Format.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/NameTag.h"
#include "handlers/OnRecvHandle.h"
#include "model/User.h"
#include "model/field/CityRewardContainer.h"
#include "model/guild/AllianceContents.h"
#include "model/guild/GuildBaseInfo.h"
#include "model/guild/MyGuild.h"
#include "net/messages/Take.h"
#include "net/proto/GS_ALLIANCE.h"
#include "net/proto/GS_WORLDWAR.h"
#include "ui/messages/ToastMessage.h"

namespace game {

using Group = proto::INFO_GUILD_ALLIANCE_GROUP;

// The one place where alliance data is stored. The group goes both into its container and into
// MyGuild, so that the two agree. A null group or a player without a guild changes nothing, which
// lets callers pass on what the message holds unchecked.
static void SetAlliance(const Group* group) {
    if (!group || !MyGuild::Exists()) return;
    MyGuild::GuildAllianceGroupContainer().Set(*group);
    MyGuild::SetAllianceData(*group);
}

// Shared by the four answers to an application, whichever side it was sent to and whether or not
// it belongs to the world war. They carry nothing that has to be stored.
static void TellOfApplication() {
    ToastMessage::Show(Util::Text("GUILD_MESSAGE_GUILD_GROUP_JOIN_REQUEST"));
}
void OnRecvHandle::GS_ALLIANCE_APPLY_SEND_TO_PARENT_ACK(const proto::GS_ALLIANCE_APPLY_SEND_TO_PARENT_ACK&) {
    TellOfApplication();
}
void OnRecvHandle::GS_ALLIANCE_APPLY_SEND_TO_CHILD_ACK(const proto::GS_ALLIANCE_APPLY_SEND_TO_CHILD_ACK&) {
    TellOfApplication();
}
void OnRecvHandle::GS_WORLDWAR_ALLIANCE_APPLY_SEND_TO_PARENT_ACK(
    const proto::GS_WORLDWAR_ALLIANCE_APPLY_SEND_TO_PARENT_ACK&) {
    TellOfApplication();
}
void OnRecvHandle::GS_WORLDWAR_ALLIANCE_APPLY_SEND_TO_CHILD_ACK(
    const proto::GS_WORLDWAR_ALLIANCE_APPLY_SEND_TO_CHILD_ACK&) {
    TellOfApplication();
}

static void Join(const Group* group) {
    // Both the group and its parent may be absent. OrEmpty replaces either with an empty message,
    // so the nickname ends up empty and the toast is left out instead of naming nobody.
    const auto parent = Taken<std::string>(proto::OrEmpty(proto::OrEmpty(group).ParentID()).NickName());
    if (!parent.empty())
        ToastMessage::Show(Util::TextFormat("GUILD_MESSAGE_GUILD_GROUP_JOIN_DONE", Util::MakeTextNameTagOnly(parent)));
    SetAlliance(group);
}
void OnRecvHandle::GS_ALLIANCE_APPLY_ASSIGN_ACK(const proto::GS_ALLIANCE_APPLY_ASSIGN_ACK& message) {
    Join(message.AllianceGroup());
}
void OnRecvHandle::GS_WORLDWAR_ALLIANCE_APPLY_ASSIGN_ACK(const proto::GS_WORLDWAR_ALLIANCE_APPLY_ASSIGN_ACK& message) {
    Join(message.AllianceGroup());
    // The world war variant also changes the city rewards, which belong to the user and not to the
    // guild.
    User::CityRewardContainer().Update(message.RewardInfo());
}
void OnRecvHandle::GS_ALLIANCE_REFUSE_APPLY_ACK(const proto::GS_ALLIANCE_REFUSE_APPLY_ACK& message) {
    SetAlliance(message.AllianceGroup());
}

// For a guild that has left by itself or was expelled; only the text differs. Without a group
// there is no toast either.
template <class Message>
static void Leave(const Message& message, std::string_view textKey) {
    if (!message.AllianceGroup()) return;
    SetAlliance(message.AllianceGroup());
    ToastMessage::Show(Util::TextFormat(textKey, Util::MakeTextNameTagOnly(Taken<std::string>(message.GuildNick()))));
}
void OnRecvHandle::GS_ALLIANCE_QUIT_ACK(const proto::GS_ALLIANCE_QUIT_ACK& message) {
    Leave(message, "GUILD_MESSAGE_GUILD_GROUP_EXIT_DONE");
}
void OnRecvHandle::GS_ALLIANCE_KICK_ACK(const proto::GS_ALLIANCE_KICK_ACK& message) {
    Leave(message, "GUILD_MESSAGE_GUILD_GROUP_DELETE_DONE");
}

void OnRecvHandle::GS_ALLIANCE_NFY(const proto::GS_ALLIANCE_NFY& message) {
    SetAlliance(message.AllianceGroup());
}
void OnRecvHandle::GS_ALLIANCE_GROUP_FLAG_NFY(const proto::GS_ALLIANCE_GROUP_FLAG_NFY&) {
    // The notice has no group data that is used, so the stored alliance is only marked as
    // outdated. GS_ALLIANCE_INFO_REFRESH_ACK brings the new data and takes the mark away.
    MyGuild::GuildAllianceGroupContainer().IsNeedRefresh = true;
    Raise(GameEvent::ID::DATA_BASE_INFO_GUILD_ALLIANCE_NFY);
}
void OnRecvHandle::GS_ALLIANCE_INFO_REFRESH_ACK(const proto::GS_ALLIANCE_INFO_REFRESH_ACK& message) {
    if (!message.AllianceGroup()) return;
    // Cleared only once a group has arrived. An answer without one leaves the mark, so the data
    // still counts as outdated.
    MyGuild::GuildAllianceGroupContainer().IsNeedRefresh = false;
    SetAlliance(message.AllianceGroup());
    Raise(GameEvent::ID::DATA_BASE_INFO_GUILD_ALLIANCE_INFO_REFRESH);
}
void OnRecvHandle::GS_ALLIANCE_APPLY_NFY(const proto::GS_ALLIANCE_APPLY_NFY& message) {
    const auto* const apply = message.AllianceApply();
    if (!apply) return;
    auto& applies = MyGuild::GuildAllianceJoinApplyContainer();
    // Remove below 1 adds or updates the application, otherwise it is deleted by its derived key.
    message.Remove() < 1 ? applies.Upsert(apply) : applies.Remove(applies.ExportObjID(*apply));
}

void OnRecvHandle::GS_ALLIANCE_LIST_ACK(const proto::GS_ALLIANCE_LIST_ACK& message) {
    // Lists and search results are only handed on and don't touch the player's own alliance. Two
    // event types keep apart which request was answered.
    Raise(DATA_BASE_INFO_GUILD_ALLIANCE_LIST{AllianceListData(message)});
}
void OnRecvHandle::GS_ALLIANCE_SEARCH_ACK(const proto::GS_ALLIANCE_SEARCH_ACK& message) {
    Raise(DATA_BASE_INFO_GUILD_ALLIANCE_SEARCH_LIST{AllianceListData(message)});
}

}  // namespace game
