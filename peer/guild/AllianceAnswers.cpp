// What the game server answers about alliances of guilds.
#include "core/Enums.h"
#include "core/text/ByteText.h"
#include "net/Error.h"
#include "net/answer/GS_ALLIANCE.h"
#include "net/proto/GS_ALLIANCE.h"
#include "peer/Clock.h"
#include "peer/OnRequest.h"
#include "peer/Player.h"
#include "peer/guild/GuildHall.h"
#include "peer/mail/Mailbox.h"

namespace peer {

using namespace game;

// Mails the player that a guild has changed its leader. The caller passes the leader from before
// the change, and the hall is asked for the present one here, so this must run after the change. A
// guild that had no leader, or still has the same one, brings no mail. The mail names the guild
// first and its former leader second.
static void TellWhoIsLeft(Player& me, Answers& answers, const ObjID& guild, const ObjID& leader) {
    if (leader.IsEmpty() || me.guilds->Leader(guild) == leader) return;
    answers.push_back(Make(me.mail->Bring({.category = EnumMailCategory::Notice,
                                           .type = EnumMail::Notice,
                                           .title = "MAIL_GUILD_FOLLOWS",
                                           .contents = "MAIL_GUILD_FOLLOWS_TEXT",
                                           .names = {me.guilds->NameOf(guild), me.guilds->NameOf(leader)}},
                                          NowMS() / 1'000)));
}

template <class Ack>
static Answers Ally(Player& me, const Ack& agreed, const ObjID& guild, GuildHall::Place place) {
    // Both are read before Ally, which can change them. The copies are what the later comparisons
    // rest on.
    const ObjID leader = me.guilds->Leader(guild);
    const auto applications = me.guilds->Applications();
    // Without a guild of his own the player is refused before the hall is asked to ally anything.
    // Both cases give the same error, under the protocol number of the answer that the caller
    // chose.
    if (!me.guilds->Own() || !me.guilds->Ally(guild, place))
        return {Refusal(Ack::kProtocol, static_cast<int>(proto::Error::E_GUILD_ALLIANCE_APPLY_FAIL))};
    Answers answers{Make(agreed), Make(answer::GS_ALLIANCE_NFY{.AllianceGroup = me.guilds->Alliance()})};
    // A shorter list means that the new alliance has used up an application. With 1 before and 0
    // after, the entry is gone from the hall, so the notice takes it from the old copy. That copy
    // can't be empty here, since its size is above another size.
    if (me.guilds->Applications().size() < applications.size())
        answers.push_back(Make(answer::GS_ALLIANCE_APPLY_NFY{.AllianceApply = applications.front(), .Remove = 1}));
    TellWhoIsLeft(me, answers, guild, leader);
    return answers;
}

template <class Ack>
static Answers Leave(Player& me, Ack parted, const ObjID& guild) {
    // An empty name stands for two cases, no guild of his own and a guild that the hall doesn't
    // part with; either way there is no answer. The group is read only after Part, so that it
    // shows the alliance as it is now.
    const auto name = me.guilds->Own() ? me.guilds->Part(guild) : std::nullopt;
    if (!name) return {};
    parted.AllianceGroup = me.guilds->Alliance();
    parted.GuildNick = *name;
    return {Make(parted)};
}

static Answers Settle(Player& me, const ObjID& guild, bool isWelcome) {  // accepts or refuses a guild that has applied
    // Settling may take the application off the list and change the leader, so both are kept from
    // before. The removal notice below needs the old entry.
    const auto applications = me.guilds->Applications();
    const ObjID leader = me.guilds->Leader(guild);
    if (!me.guilds->Settle(guild, isWelcome)) return {};
    const auto group = me.guilds->Alliance();
    // The two answers differ in type only and carry the same group, read after settling. The
    // application is removed from the player's list whether it was accepted or refused.
    Answers answers{isWelcome ? Make(answer::GS_ALLIANCE_APPLY_ASSIGN_ACK{.AllianceGroup = group})
                              : Make(answer::GS_ALLIANCE_REFUSE_APPLY_ACK{.AllianceGroup = group}),
                    Make(answer::GS_ALLIANCE_APPLY_NFY{.AllianceApply = applications.front(), .Remove = 1})};
    // A refusal that leaves the guild's leader as it was adds no mail here.
    TellWhoIsLeft(me, answers, guild, leader);
    return answers;
}

Answers OnRequest::GS_ALLIANCE_LIST_REQ(Player& me, const proto::GS_ALLIANCE_LIST_REQ& asked) {
    return {Make(me.guilds->Alliances(asked.CurLayerIndex()))};
}

Answers OnRequest::GS_ALLIANCE_SEARCH_REQ(Player& me, const proto::GS_ALLIANCE_SEARCH_REQ& asked) {
    return {Make(me.guilds->Find(Util::GetString(asked.SearchWord()), asked.GuildID()))};
}

Answers OnRequest::GS_ALLIANCE_INFO_REFRESH_REQ(Player& me, const proto::GS_ALLIANCE_INFO_REFRESH_REQ&) {
    return {Make(answer::GS_ALLIANCE_INFO_REFRESH_ACK{.AllianceGroup = me.guilds->Alliance()})};
}

Answers OnRequest::GS_ALLIANCE_APPLY_SEND_TO_PARENT_REQ(Player& me,
                                                        const proto::GS_ALLIANCE_APPLY_SEND_TO_PARENT_REQ& asked) {
    // The guild asked is the one to stand above the player's; the request to a child differs only
    // in the place and the type of answer.
    return Ally(me, answer::GS_ALLIANCE_APPLY_SEND_TO_PARENT_ACK(), ObjID(asked.RecvGuildID()),
                GuildHall::Place::Above);
}

Answers OnRequest::GS_ALLIANCE_APPLY_SEND_TO_CHILD_REQ(Player& me,
                                                       const proto::GS_ALLIANCE_APPLY_SEND_TO_CHILD_REQ& asked) {
    return Ally(me, answer::GS_ALLIANCE_APPLY_SEND_TO_CHILD_ACK(), ObjID(asked.RecvGuildID()), GuildHall::Place::Below);
}

Answers OnRequest::GS_ALLIANCE_APPLY_ASSIGN_REQ(Player& me, const proto::GS_ALLIANCE_APPLY_ASSIGN_REQ& asked) {
    return Settle(me, ObjID(asked.SendID()), true);
}

Answers OnRequest::GS_ALLIANCE_REFUSE_APPLY_REQ(Player& me, const proto::GS_ALLIANCE_REFUSE_APPLY_REQ& asked) {
    return Settle(me, ObjID(asked.SendID()), false);
}

Answers OnRequest::GS_ALLIANCE_QUIT_REQ(Player& me, const proto::GS_ALLIANCE_QUIT_REQ&) {
    // An empty ID tells the hall that no other guild is named; kicking passes the guild's ID
    // through the same path.
    return Leave(me, answer::GS_ALLIANCE_QUIT_ACK(), ObjID());
}

Answers OnRequest::GS_ALLIANCE_KICK_REQ(Player& me, const proto::GS_ALLIANCE_KICK_REQ& asked) {
    return Leave(me, answer::GS_ALLIANCE_KICK_ACK(), ObjID(asked.kickGuildID()));
}

}  // namespace peer
