// Joining and leaving a guild, and the guild's settings, notices and log.
#include "core/events/Raise.h"
#include "core/text/Number.h"
#include "data/shown/GuildMark.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/NameTag.h"
#include "data/shown/TimeText.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "events/UIEvents.h"
#include "handlers/OnRecvHandle.h"
#include "handlers/Store.h"
#include "model/User.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "model/field/FieldTaskContainer.h"
#include "model/guild/GuildBaseInfo.h"
#include "model/guild/GuildBookmarkContainer.h"
#include "model/guild/GuildJoinApplyContainer.h"
#include "model/guild/GuildLogContainer.h"
#include "model/guild/GuildManager.h"
#include "model/guild/GuildMemberContainer.h"
#include "model/guild/GuildNoticeContainer.h"
#include "model/guild/GuildRankNameContainer.h"
#include "model/guild/MyGuild.h"
#include "model/mail/MailContainer.h"
#include "net/IPACKET_ERROR.h"
#include "net/NetErrorHelper.h"
#include "net/messages/Take.h"
#include "net/proto/GS_GUILD.h"
#include "platform/reports/CorvaneTrackerManager.h"
#include "ui/messages/ToastMessage.h"
#include "ui/system/GUIScene.h"

namespace game {

// For texts without arguments. A plain function wins over a template in overload resolution, so
// Toast(key) ends here and not in TextFormat with an empty argument list.
static void Toast(std::string_view textKey) {
    ToastMessage::Show(Util::Text(textKey));
}
template <class... Args>
static void Toast(std::string_view textKey, const Args&... args) {
    ToastMessage::Show(Util::TextFormat(textKey, args...));
}

// Joining

static void TellOfMyself(const GuildMemberObj& me) {
    DATA_BASE_INFO_GUILD_MEMBER joined;
    joined.SetPrev(&me);
    joined.prev.ExistInContainer = false;
    joined.SetCurr(&me, false);
    Raise(joined);
}
// Common path of all the ways into a guild: creating, joining, accepting an invitation and having
// an application accepted. The message types differ but offer the same GuildInfo, GuildMember and
// FieldObjects. Without a GuildBase nothing is changed.
template <class Message>
static void SetGuild(const Message& message) {
    if (!message.GuildInfo() || !message.GuildInfo()->GuildBase()) return;
    // The user's guild ID is set before the events below, and SetSymbolColor further down reads it
    // through User::GuildDBID().
    User::Instance().SetGuildData(*message.GuildInfo());
    // Clears before it fills, so that nothing of a former guild mixes with the new one. The base
    // data goes in before the members, and both before any event, so listeners find a complete
    // guild.
    MyGuild::Clear();
    MyGuild::SetData(*message.GuildInfo());
    MyGuild::SetMembers(message.GuildMember());
    Raise(DATA_BASE_INFO_GUILD_MEMBER());
    // The player's own member object can be looked up only once SetMembers has run. If it isn't
    // among the members, only the general events are raised.
    if (const GuildMemberObj* const me = GuildMemberContainer::MyMember()) TellOfMyself(*me);
    Raise(DATA_BASE_INFO_GUILD_NEW_SET{MyGuild::GuildID()});

    // Needs both the user's guild ID and the base info set above. It applies the guild's color to
    // its objects on the field, after which the objects sent along are added.
    Field::FieldObjectContainer().SetSymbolColor(User::GuildDBID(), MyGuild::BaseInfo().SymbolColor);
    Field::FieldObjectContainer().Upsert(message.FieldObjects());
    CorvaneTrackerManager::TrackerAppsflyerEvent(40000);
    GameEventHandler::Instance().AddUpdatedEvent(GameEvent::ID::UPDATE_DATA_BASE_INFO_GUILD_JOIN);
    GuildManager::ClearRecommendGuild(false);
}

void OnRecvHandle::GS_GUILD_CREATE_ACK(const proto::GS_GUILD_CREATE_ACK& message) {
    Store(message.Asset());
    SetGuild(message);
    // There may be no scene at the moment. The guild is stored regardless, only its window is not
    // opened.
    if (GUIScene* const scene = GUIScene::Instance()) scene->OpenDisplay("GUI_GuildWindow");
    Raise(GameEvent::ID::UI_GUILD_CREATE);
    // The flag makes the popup celebrate a new guild. The handlers for joining raise the same
    // event with its defaults.
    Raise(UI_GUILD_CELEBRATE_POPUP{.bGuildCreate = true});
}
void OnRecvHandle::GS_GUILD_JOIN_ACK(const proto::GS_GUILD_JOIN_ACK& message) {
    SetGuild(message);
    Raise(UI_GUILD_CELEBRATE_POPUP());
}
void OnRecvHandle::GS_GUILD_JOIN_BY_INVITE_ACK(const proto::GS_GUILD_JOIN_BY_INVITE_ACK& message) {
    SetGuild(message);
    // Marks the mail that held the invitation, so the mailbox knows that it has been used. The
    // container takes the ID unsigned, hence the cast.
    User::MailContainer().SetInviteFlag(static_cast<std::uint64_t>(message.MailID()));
    Raise(UI_GUILD_CELEBRATE_POPUP());
}
// The player's application has been accepted while he was waiting, so there is no request of his
// to answer. The guild is set as after a join, but without the celebration popup.
void OnRecvHandle::GS_GUILD_APPLY_NFY(const proto::GS_GUILD_APPLY_NFY& message) {
    SetGuild(message);
}
void OnRecvHandle::GS_GUILD_JOIN_REWARD_NFY(const proto::GS_GUILD_JOIN_REWARD_NFY& message) {
    // A KIND that the item table doesn't know gives no row, and then no toast appears, since there
    // would be no name to put in the text.
    const auto* const item = COMMON_ITEM_INFO::Instance().GetTABLE(message.ItemKIND());
    if (item) Toast("GUILD_FIRST_JOIN_REWARD", Util::Text(item->Name));
}

// Leaving

static void QuitMyGuild() {
    User::Instance().GuildID = {};
    MyGuild::Clear();
    GameEventHandler::Instance().AddUpdatedEvent(GameEvent::ID::UPDATE_DATA_BASE_INFO_GUILD_QUIT);
}
void OnRecvHandle::GS_GUILD_QUIT_ACK(const proto::GS_GUILD_QUIT_ACK&) {
    QuitMyGuild();
    Toast("GUILD_UI_LEAVE_SUCCESS");
}
void OnRecvHandle::GS_GUILD_DISMISS_ACK(const proto::GS_GUILD_DISMISS_ACK&) {
    QuitMyGuild();
    Toast("GUILD_UI_DISBAND_SUCCESS");
}

void OnRecvHandle::GS_GUILD_KICK_MEMBER_ACK(const proto::GS_GUILD_KICK_MEMBER_ACK& message) {
    // Members are keyed by the database ID inside the ObjID, not by the whole ObjID.
    MyGuild::GuildMemberContainer().Remove(ObjID(message.UserID()).DatabaseID());
    Toast("COMMON_SYSTEM_MESSAGE_GUILD_DEPORTATION", Util::MakeTextNameTagOnly(Taken<std::string>(message.UserName())));
}
// Only tells the player that he was expelled. He leaves the guild with GS_GUILD_MEMBER_NFY.
void OnRecvHandle::GS_GUILD_KICK_MEMBER_NFY(const proto::GS_GUILD_KICK_MEMBER_NFY& message) {
    // The notice names the member concerned, and only that member's client reacts to it.
    if (ObjID(message.KickedUserID()) != User::ObjID()) return;
    Toast("COMMON_UI_POPUP_GUILD_DEPORTATION_CONFIRM");
    Raise(GameEvent::ID::UI_GUILD_KICK_MEMBER);
}

void OnRecvHandle::GS_GUILD_MEMBER_NFY(const proto::GS_GUILD_MEMBER_NFY& message) {
    // Notices about another guild, or ones that arrive after the player has left, must not touch
    // the member list.
    if (!MyGuild::Exists() || ObjID(message.GuildID()) != MyGuild::GuildID()) return;
    auto& members = MyGuild::GuildMemberContainer();
    if (message.Removed() != 0) {
        // ExportObjID derives the container's key from the message in the same way as for a stored
        // member. Without member info the key is 0.
        const std::uint64_t gone = message.GuildMemberInfo() ? members.ExportObjID(*message.GuildMemberInfo()) : 0;
        // When the player himself was removed, the whole guild goes and the handler ends here, so
        // neither the member list nor the field objects are updated for a guild that he is no
        // longer in.
        if (gone == static_cast<std::uint64_t>(User::UserID())) return QuitMyGuild();
        members.Remove(gone);
    } else {
        members.Upsert(message.GuildMemberInfo());
    }
    Field::FieldObjectContainer().Upsert(message.FieldObjects());
}

// Invitations and applications

void OnRecvHandle::GS_GUILD_INVITE_SEND_ACK(const proto::GS_GUILD_INVITE_SEND_ACK* message,
                                            const IPACKET_ERROR* error) {
    constexpr int kTooSoon = 18103;  // the error's text holds the remaining seconds
    if (error && error->code == kTooSoon) {
        // If the text isn't a number, the handler falls through to the usual error message. With
        // "90", for example, the player is told the waiting time as a digital clock of 90 seconds.
        if (const auto seconds = ParseNumber<std::int64_t>(error->desc)) {
            return Toast("E_GUILD_INVITE_COOLTIME", Util::TimeSpanSecToDigitalString(*seconds, {.absolutely = true}));
        }
    }
    if (NetErrorHelper::ShowErrorMsg(error) || !message) return;
    Toast("COMMON_SYSTEM_MESSAGE_GUILD_INVITE", Util::MakeTextNameTagOnly(Taken<std::string>(message->UserName())));
}
void OnRecvHandle::GS_GUILD_INVITE_NFY(const proto::GS_GUILD_INVITE_NFY&) {
    Toast("COMMON_SYSTEM_MESSAGE_GUILD_INVITE_CONFIRM");
}
void OnRecvHandle::GS_GUILD_APPLY_ACK(const proto::GS_GUILD_APPLY_ACK&) {
    Toast("GUILD_MESSAGE_JOINMESSAGE_DONE");
}
void OnRecvHandle::GS_GUILD_APPLY_INFO_NFY(const proto::GS_GUILD_APPLY_INFO_NFY& message) {
    const auto* const apply = message.GuildApply();
    if (!apply) return;
    auto& applies = MyGuild::GuildJoinApplyContainer();
    // Remove is a number used as a flag: 0 adds or updates the application, 1 or more deletes it
    // by the key derived from it.
    message.Remove() < 1 ? applies.Upsert(apply) : applies.Remove(applies.ExportObjID(*apply));
}

// Data of guilds

void OnRecvHandle::GS_GUILD_INFO_ACK(const proto::GS_GUILD_INFO_ACK& message) {
    const auto* const guild = message.GuildInfo();
    if (!guild || !guild->GuildBase() || !MyGuild::Exists()) return;
    // Details can be asked for other guilds too. Only those of the player's own guild may
    // overwrite MyGuild, and the test compares the database ID, Value1 of the ObjID.
    if (ObjID(guild->GuildBase()->GuildID()).Value1() == User::GuildDBID()) MyGuild::SetData(*guild);
}
void OnRecvHandle::GS_GUILD_BASE_INFO_ACK(const proto::GS_GUILD_BASE_INFO_ACK& message) {
    // Nothing is stored: the data goes to whoever listens. OrEmpty turns an absent guild into an
    // empty one, so the event is raised even then and a waiting window gets its answer.
    Raise(DATA_BASE_INFO_GUILD_BASE_INFO{GuildBaseInfoObj(proto::OrEmpty(message.GuildInfo()))});
}

// Settings. The member who changes one gets the answer (ACK), all others get a notice (NFY).

template <class Message>
static void SetName(const Message& message) {
    MyGuild::ModifyBaseInfo([&](GuildBaseInfoObj& guild) { Take(guild.GuildName, message.Name()); });
}
void OnRecvHandle::GS_GUILD_CHANGE_NAME_ACK(const proto::GS_GUILD_CHANGE_NAME_ACK& message) {
    SetName(message);
    Toast("GUILD_UI_NAME_CHANGE_NOTICE");
}
void OnRecvHandle::GS_GUILD_CHANGE_NAME_NFY(const proto::GS_GUILD_CHANGE_NAME_NFY& message) {
    // A rename of another guild is ignored here, as the message says which guild it is about.
    if (MyGuild::Is(ObjID(message.GuildID()).Value1())) SetName(message);
}

template <class Message>
static void SetNickname(const Message& message) {
    MyGuild::ModifyBaseInfo([&](GuildBaseInfoObj& guild) { Take(guild.GuildNick, message.Name()); });
}
void OnRecvHandle::GS_GUILD_CHANGE_NICKNAME_ACK(const proto::GS_GUILD_CHANGE_NICKNAME_ACK& message) {
    SetNickname(message);
    Toast("GUILD_UI_ABBREVIATION_CHANGE_NOTICE");
}
// Comes for every guild, not only for the player's.
void OnRecvHandle::GS_GUILD_CHANGE_NICKNAME_NFY(const proto::GS_GUILD_CHANGE_NICKNAME_NFY& message) {
    if (ObjID(message.GuildID()) == MyGuild::GuildID()) SetNickname(message);
    // Runs for all guilds, because the objects of other guilds on the field carry the nickname as
    // well. The base info above is changed only for the player's own.
    Field::FieldObjectContainer().ModifyGuildNick(ObjID(message.GuildID()).Value1(),
                                                  Taken<std::string>(message.Name()));
}

template <class Message>
static void SetDesc(const Message& message) {
    MyGuild::ModifyBaseInfo([&](GuildBaseInfoObj& guild) { Take(guild.GuildDesc, message.Desc()); });
}
void OnRecvHandle::GS_GUILD_CHANGE_DESC_ACK(const proto::GS_GUILD_CHANGE_DESC_ACK& message) {
    SetDesc(message);
    Toast("GUILD_UI_INTRO_CHANGE");
}
void OnRecvHandle::GS_GUILD_CHANGE_DESC_NFY(const proto::GS_GUILD_CHANGE_DESC_NFY& message) {
    SetDesc(message);
}

template <class Message>
static void SetJoinOption(const Message& message) {
    // The three conditions are set in one call, so they change together. CastleLevel and
    // BattlePower of the message become JoinLevel and JoinPower of the guild.
    MyGuild::ModifyBaseInfo([&](GuildBaseInfoObj& guild) {
        Take(guild.JoinType, message.JoinType());
        Take(guild.JoinLevel, message.CastleLevel());
        Take(guild.JoinPower, message.BattlePower());
    });
}
void OnRecvHandle::GS_GUILD_CHANGE_JOIN_OPTION_ACK(const proto::GS_GUILD_CHANGE_JOIN_OPTION_ACK& message) {
    SetJoinOption(message);
    Toast("GUILD_UI_JOIN_CONDITION_CHANGE_NOTICE");
}
void OnRecvHandle::GS_GUILD_CHANGE_JOIN_OPTION_NFY(const proto::GS_GUILD_CHANGE_JOIN_OPTION_NFY& message) {
    SetJoinOption(message);
}

template <class Message>
static void SetLanguage(const Message& message) {
    MyGuild::ModifyBaseInfo([&](GuildBaseInfoObj& guild) { Take(guild.Language, message.Language()); });
}
void OnRecvHandle::GS_GUILD_CHANGE_LANGUAGE_ACK(const proto::GS_GUILD_CHANGE_LANGUAGE_ACK& message) {
    SetLanguage(message);
}
void OnRecvHandle::GS_GUILD_CHANGE_LANGUAGE_NFY(const proto::GS_GUILD_CHANGE_LANGUAGE_NFY& message) {
    SetLanguage(message);
}

template <class Message>
static void SetNationality(const Message& message) {
    MyGuild::ModifyBaseInfo([&](GuildBaseInfoObj& guild) { Take(guild.Nationality, message.Nationality()); });
}
void OnRecvHandle::GS_GUILD_CHANGE_NATIONALITY_ACK(const proto::GS_GUILD_CHANGE_NATIONALITY_ACK& message) {
    SetNationality(message);
}
void OnRecvHandle::GS_GUILD_CHANGE_NATIONALITY_NFY(const proto::GS_GUILD_CHANGE_NATIONALITY_NFY& message) {
    SetNationality(message);
}

template <class Message>
static void SetRankName(const Message& message) {
    // Upsert replaces the name if the rank already has one, so a renamed rank doesn't appear
    // twice.
    MyGuild::GuildRankNameContainer().Upsert(
        GuildRankName{static_cast<EnumGuildMemberRank>(message.Rank()), Taken<std::string>(message.Name())});
}
void OnRecvHandle::GS_GUILD_CHANGE_RANKNAME_ACK(const proto::GS_GUILD_CHANGE_RANKNAME_ACK& message) {
    SetRankName(message);
}
void OnRecvHandle::GS_GUILD_CHANGE_RANKNAME_NFY(const proto::GS_GUILD_CHANGE_RANKNAME_NFY& message) {
    SetRankName(message);
}

template <class Message>
static void SetMark(const Message& message) {
    // Without a guild there is neither base info to change nor a guild ID under which the field
    // could be recolored.
    if (!MyGuild::Exists()) return;
    MyGuild::ModifyBaseInfo([&](GuildBaseInfoObj& guild) {
        Take(guild.GuildMark, message.Mark());
        Take(guild.SymbolColor, message.SymbolColor());
    });
    // The color is kept twice, in the base info and in the objects on the field. Both must be
    // changed, or the map would go on showing the old one.
    Field::FieldObjectContainer().SetSymbolColor(User::GuildDBID(), message.SymbolColor());
}
void OnRecvHandle::GS_GUILD_CHANGE_MARK_ACK(const proto::GS_GUILD_CHANGE_MARK_ACK& message) {
    // The old values must be copied before SetMark overwrites them. Read afterwards, or held by
    // reference, they would equal the new ones and no toast would ever appear.
    const std::int64_t mark = MyGuild::BaseInfo().GuildMark;
    const std::int32_t color = MyGuild::BaseInfo().SymbolColor;
    SetMark(message);
    // One number holds both the symbol and the background, so each part is extracted and compared
    // by itself. A change of the symbol alone gives one toast, a change of symbol, background and
    // color gives three.
    if (Util::GetGuildMarkSymbolValue(mark) != Util::GetGuildMarkSymbolValue(message.Mark())) {
        Toast("COMMON_SYSTEM_MESSAGE_GUILD_PATTERN_CHANGE");
    }
    if (Util::GetGuildMarkBackGroundValue(mark) != Util::GetGuildMarkBackGroundValue(message.Mark())) {
        Toast("COMMON_SYSTEM_MESSAGE_GUILD_BACKGROUND_CHANGE");
    }
    if (color != message.SymbolColor()) Toast("COMMON_SYSTEM_MESSAGE_GUILD_LANDCOLOR_CHANGE");
}
void OnRecvHandle::GS_GUILD_CHANGE_MARK_NFY(const proto::GS_GUILD_CHANGE_MARK_NFY& message) {
    SetMark(message);
}

void OnRecvHandle::GS_GUILD_REBUILD_POINT_NFY(const proto::GS_GUILD_REBUILD_POINT_NFY& message) {
    MyGuild::SetRebuildPoint(message.RebuildPoint(), message.RebuildPointTime());
}

// Notices

template <class Message>
static void AddNotice(const Message& message) {
    auto& notices = MyGuild::GuildNoticeContainer();
    // Stored before it is made the main notice, so the main ID refers to a notice that the
    // container already has. SetMain other than 1 leaves the current main notice in place.
    notices.Upsert(message.Notice());
    if (message.SetMain() == 1 && message.Notice()) notices.SetMainNoticeID(message.Notice()->NoticeID());
}
void OnRecvHandle::GS_GUILD_NOTICE_CREATE_ACK(const proto::GS_GUILD_NOTICE_CREATE_ACK& message) {
    AddNotice(message);
}
void OnRecvHandle::GS_GUILD_NOTICE_NFY(const proto::GS_GUILD_NOTICE_NFY& message) {
    AddNotice(message);
}
void OnRecvHandle::GS_GUILD_NOTICE_INFO_ACK(const proto::GS_GUILD_NOTICE_INFO_ACK& message) {
    MyGuild::GuildNoticeContainer().Upsert(message.Notice());
    // Set only by this answer, which brings the list as a whole. Single notices from AddNotice
    // don't prove that the list is complete.
    MyGuild::GuildNoticeContainer().HasAllNotices = true;
    Raise(GameEvent::ID::DATA_BASE_INFO_GUILD_NOTICE_INFO);
}

static void RemoveNotice(const ObjID& id) {
    auto& notices = MyGuild::GuildNoticeContainer();
    notices.Remove(id);
    // The main ID must not go on pointing to a notice that is gone. Removing any other notice
    // leaves it unchanged.
    if (notices.MainNoticeID() == id) notices.SetMainNoticeID({});
}
void OnRecvHandle::GS_GUILD_NOTICE_REMOVE_ACK(const proto::GS_GUILD_NOTICE_REMOVE_ACK& message) {
    RemoveNotice(message.NoticeID());
}
void OnRecvHandle::GS_GUILD_NOTICE_REMOVE_NFY(const proto::GS_GUILD_NOTICE_REMOVE_NFY& message) {
    RemoveNotice(message.NoticeID());
}
void OnRecvHandle::GS_GUILD_NOTICE_SET_MAIN_ACK(const proto::GS_GUILD_NOTICE_SET_MAIN_ACK& message) {
    MyGuild::GuildNoticeContainer().SetMainNoticeID(message.NoticeID());
}
void OnRecvHandle::GS_GUILD_NOTICE_SET_MAIN_NFY(const proto::GS_GUILD_NOTICE_SET_MAIN_NFY& message) {
    MyGuild::GuildNoticeContainer().SetMainNoticeID(message.NoticeID());
}

// Log

void OnRecvHandle::GS_GUILD_LOG_ACK(const proto::GS_GUILD_LOG_ACK& message) {
    DATA_BASE_INFO_GUILD_ADD_LOG added;
    auto& logs = MyGuild::GuildLogContainer();
    // The logs are added as one batch with the container's events locked. The callback gathers
    // what was really stored, and a single event with the whole list follows instead of one for
    // each log.
    logs.LockGameEvent([&] {
        logs.Upsert(message.Logs(), [&](auto step, auto, const Ptr<GuildLogObj>& log) {
            if (step == eObjContainerProcess::PostUpserted) added.LOG_LIST.push_back(log);
        });
    });
    // The list was filled in the order of the message, so it is put into the container's own order
    // before listeners get it.
    logs.Sort(added.LOG_LIST);
    Raise(added);
}
void OnRecvHandle::GS_GUILD_LOG_NFY(const proto::GS_GUILD_LOG_NFY& message) {
    MyGuild::GuildLogContainer().Upsert(message.Log());
}
void OnRecvHandle::GS_GUILD_LOG_REMOVE_NFY(const proto::GS_GUILD_LOG_REMOVE_NFY& message) {
    MyGuild::GuildLogContainer().Remove(ObjID(message.LogID()));
}

// On the field map

void OnRecvHandle::GS_GUILD_BOOKMARK_CREATE_ACK(const proto::GS_GUILD_BOOKMARK_CREATE_ACK& message) {
    auto& bookmarks = MyGuild::GuildBookmarkContainer();
    const int before = bookmarks.Count();
    bookmarks.Upsert(message.GuildBookmarks());
    // Upsert also accepts bookmarks that exist already. Only a higher count proves that one was
    // added: from 3 to 4 the toast appears, from 3 to 3 it was just an update.
    if (bookmarks.Count() > before) Toast("COMMON_BOOKMARK_ADD_BOOKMARK_NOTICE");
}
void OnRecvHandle::GS_GUILD_BOOKMARK_DELETE_ACK(const proto::GS_GUILD_BOOKMARK_DELETE_ACK& message) {
    MyGuild::GuildBookmarkContainer().Remove(ObjID(message.BookmarkID()));
}
void OnRecvHandle::GS_GUILD_BOOKMARK_MODIFY_ACK(const proto::GS_GUILD_BOOKMARK_MODIFY_ACK& message) {
    MyGuild::GuildBookmarkContainer().Upsert(message.GuildBookmarks());
}
void OnRecvHandle::GS_GUILD_BOOKMARK_UPDATE_NFY(const proto::GS_GUILD_BOOKMARK_UPDATE_NFY& message) {
    MyGuild::GuildBookmarkContainer().Upsert(message.GuildBookmarks());
}

void OnRecvHandle::GS_GUILD_FIELDTASK_NFY(const proto::GS_GUILD_FIELDTASK_NFY& message) {
    // Tasks of the guild go into the same container as the other tasks on the field, not into
    // MyGuild.
    Field::FieldTaskContainer().Upsert(message.FieldTask());
}

}  // namespace game
