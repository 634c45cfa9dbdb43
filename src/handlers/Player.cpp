// Messages about the player himself: all that he has gained, his profile, titles and servers.
#include "requests/Player.h"

#include "core/GameFlow.h"
#include "core/content/ObjIDAnalyzer.h"
#include "core/events/Raise.h"
#include "core/math/Random.h"
#include "data/local/LocalData.h"
#include "data/rows/IQDT.h"
#include "data/shown/Language.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/NameTag.h"
#include "data/tables/CLIENT_GUILD_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "data/tables/COMMON_ROLE_INFO.h"
#include "events/UIEvents.h"
#include "events/jobs/BattleJobs.h"
#include "events/jobs/HeroJobs.h"
#include "handlers/OnRecvHandle.h"
#include "handlers/Store.h"
#include "model/Global.h"
#include "model/User.h"
#include "model/base/EmotionContainer.h"
#include "model/battles/RankingManager.h"
#include "model/battles/UserRankContainer.h"
#include "model/buffs/BuffContents.h"
#include "model/events/WorldWarManager.h"
#include "model/field/BookMarkContainer.h"
#include "model/guild/GuildBaseInfo.h"
#include "model/guild/GuildManager.h"
#include "model/heroes/HeroContainer.h"
#include "model/heroes/HeroShow.h"
#include "model/items/InventoryContainer.h"
#include "model/player/BlockContainer.h"
#include "model/player/ContentStateManager.h"
#include "model/player/NewMarkContainer.h"
#include "model/player/RankHelper.h"
#include "model/player/RoleManager.h"
#include "model/player/ServerListManager.h"
#include "model/player/ShieldLogContainer.h"
#include "model/player/SystemNoticeContainer.h"
#include "model/player/UserBaseData.h"
#include "model/player/UserListContainer.h"
#include "model/player/UserVIPData.h"
#include "model/tasks/UserTimedTaskManager.h"
#include "net/Error.h"
#include "net/IPACKET_ERROR.h"
#include "net/NetErrorHelper.h"
#include "net/RuntimeData.h"
#include "net/messages/Take.h"
#include "net/proto/GS_BASE.h"
#include "net/proto/GS_BUFF.h"
#include "net/proto/GS_DEVELOP.h"
#include "net/proto/GS_ONLY.h"
#include "net/proto/GS_RANK.h"
#include "net/proto/GS_ROLE.h"
#include "net/proto/GS_SERVER.h"
#include "net/proto/GS_USER.h"
#include "net/proto/GS_VIP.h"
#include "net/proto/GS_WORLDWAR.h"
#include "net/proto/INFO_HERO.h"
#include "net/proto/INFO_ROLE.h"
#include "platform/reports/CorvaneTrackerManager.h"
#include "platform/shop/AdvertiseManager.h"
#include "requests/Heroes.h"
#include "ui/main/GUI_RollingSystemMessageGadget.h"
#include "ui/messages/ToastMessage.h"

namespace game {

static void Tell(std::string_view eventID) {
    Raise(eventID);
}

// What the player has

// Queues the scene of the first new hero who has one.
static void ShowRecruitScene(const proto::List<proto::INFO_HERO>& heroes) {
    // A scene that still waits is enough: while it is in the queue, heroes from later messages add
    // no second one.
    if (SubSequentJobManager::Waiting<SubSequentJob_RecuitHero>()) return;
    for (const auto& record : heroes) {
        const ObjID id = record.HeroID();
        const auto* const row = COMMON_HERO_INFO::Instance().GetDEFAULT(static_cast<std::int64_t>(id.KIND()));
        // Passes over heroes the player already has, those without a row in the table and those
        // without a cut scene, and goes on to the next.
        if (User::HeroContainer().Contains(id) || !row || row->RecruitCutScene.empty()) continue;
        // Ends the search, so one message queues one scene at most: of three new heroes where the
        // second and third have scenes, only the second's is pushed.
        return SubSequentJobManager::Push(SubSequentJob_RecuitHero{id.KIND()});
    }
}

// Wraps the stores in two RankHelper steps, so PreProcess runs on the model without this message's
// gains and PostProcess on the model with them. The level is the exception: it is set first and is
// new in both.
void OnRecvHandle::GS_BASE_ASSET_UPDATE_NFY(const proto::GS_BASE_ASSET_UPDATE_NFY& message) {
    User::UserBaseData().SetLevel(message.LV());
    RankHelper::PreProcess(message);
    // Must run while the inventory doesn't hold this message's items yet; when there are none, the
    // call is left out.
    if (!message.Items().empty()) User::InventoryContainer().SaveFirstGetHeroPieceCount();
    Store(message.Assets(), message.Items(), message.Missions(), message.MissionSchedule(), message.Buildings(),
          message.Squads(), message.Units(), message.NewMarks());
    // Splits the stores in two because it tells new heroes by their absence from the container.
    // After the Store below, the heroes of this message would count as owned and no scene would be
    // queued.
    ShowRecruitScene(message.Heroes());
    Store(message.Heroes(), message.Labs(), message.TimedTask());
    // Comes after the Store of the timed tasks, so a task named in both fields ends up removed.
    User::UserTimedTaskManager().Remove(message.DeletedTaskUID());
    RankHelper::PostProcess(message);
}
void OnRecvHandle::GS_ONLY_ASSET_UPDATE_NFY(const proto::GS_ONLY_ASSET_UPDATE_NFY& message) {
    // The asset goes in before the event, which carries no data of its own and leaves its
    // listeners to read the model.
    Store(message.Asset());
    Tell(GameEvent::ID::DATA_BASE_INFO_SERVER_INVASION_USER);
}
// Answers the server with the kinds of the troop buffs that have a value for command points. An
// empty list is sent too, so the server gets a reply in either case.
void OnRecvHandle::GS_BUFF_LIST_REQUEST_NFY(const proto::GS_BUFF_LIST_REQUEST_NFY&) {
    using namespace BuffContents;
    constexpr std::uint64_t kCommandPoints = EffectID(EnumBuffCategory::CP);
    std::vector<std::int64_t> kinds;
    for (const IQDTBuff* const buff :
         User::CUserBuffManager().GetBuffs({TargetID(EnumCategory::Troop, 0), kCommandPoints})) {
        const BuffValue value = ObjIDAnalyzer::FindBuffValueInBuffProperties(buff->GetProperties(), kCommandPoints);
        // GetBuffs makes the first choice; a buff still stays out of the answer when its
        // properties hold no value for this effect.
        if (!value.IsEmpty()) kinds.push_back(buff->GetKIND());
    }
    SendHandle::SendGS_BUFF_LIST_BY_CLIENT_REQ(kinds);
}

void OnRecvHandle::GS_VIP_UPDATE_NFY(const proto::GS_VIP_UPDATE_NFY& message) {
    auto& vip = User::UserVIPData();
    // Kept before SetData overwrites the level, since a rise shows only when the two are compared.
    const std::int32_t before = vip.LV;
    if (!message.Info().empty()) vip.SetData(message.Info()[0]);
    auto* const waiting = SubSequentJobManager::Waiting<SubSequentJob_HornerLevelUp>();
    // A rise while a job still waits extends that job instead of adding one: if 3 to 4 is queued
    // and this message brings 5, the player gets a single job from 3 to 5. An unchanged or lower
    // level touches no job.
    if (waiting && vip.LV > before) {
        waiting->CurLv = vip.LV;
    } else if (vip.LV > before) {
        SubSequentJobManager::Push(SubSequentJob_HornerLevelUp{before, vip.LV});
    }
    Store(message.Mails(), message.Assets(), message.Items(), message.Missions());
    // Raised when the VIP data, assets and items are already in the model, so listeners read the
    // new values.
    Tell(GameEvent::ID::DATA_BASE_INFO_VIP);
    Store(message.NewMark());
}
void OnRecvHandle::GS_VIP_DAILY_REWARD_ACK(const proto::GS_VIP_DAILY_REWARD_ACK& message) {
    // Without info the VIP data stays as it is, but the rewards are stored and announced all the
    // same.
    if (!message.Info().empty()) User::UserVIPData().SetDataOnly(message.Info()[0]);
    Store(message.Assets(), message.Items(), message.NewMark());
    Raise(DATA_BASE_INFO_VIP_DAILY_REWARD{Taken<std::vector<ObjID>>(message.Rewards())});
}

// The player's profile

void OnRecvHandle::GS_USER_NAME_UPDATE_ACK(const proto::GS_USER_NAME_UPDATE_ACK& message) {
    // The answer brings a user record rather than just a name, so the record is set as a whole.
    // The item is stored even when no record came.
    if (!message.User().empty()) User::UserBaseData().SetData(message.User()[0]);
    Store(message.Item());
    CorvaneTrackerManager::TrackerAppsflyerEvent(30000);
}
void OnRecvHandle::GS_USER_IMAGE_UPDATE_ACK(const proto::GS_USER_IMAGE_UPDATE_ACK& message) {
    // Without a user in the answer the portrait stays, no request goes out and no toast appears.
    if (message.User().empty()) return;
    const auto& commander = message.User()[0];
    User::UserBaseData().SetPortrait(commander.ImageID());
    User::UserBaseData().CustomPortraitUpdateTime = commander.ImageUpdateTime();
    // Sent for each answer that has a user, custom image or not; only the toast below depends on
    // IsCustom.
    SendHandle::SendGS_COMMANDER_USE_CUSTOM_PORTRAIT_REQ(1);
    if (message.IsCustom() >= 1) ToastMessage::Show(Util::Text("COMMON_CUSTOM_PORTRAIT_COMPLETE"));
}
void OnRecvHandle::GS_USER_MODEL_UPDATE_ACK(const proto::GS_USER_MODEL_UPDATE_ACK& message) {
    // Takes just the model from the user record; its other fields are ignored here.
    if (!message.User().empty()) User::UserBaseData().SetModel(message.User()[0].HeroModelID());
}
void OnRecvHandle::GS_USER_GUILD_QUIT_INFO_UPDATE_NFY(const proto::GS_USER_GUILD_QUIT_INFO_UPDATE_NFY& message) {
    auto& user = User::UserBaseData();
    user.GuildQuitTime = message.GuildQuitTime();
    user.GuildQuitCount = message.GuildQuitCount();
    user.GuildInviteJoinTime = message.GuildInviteJoinTime();
}
void OnRecvHandle::GS_USER_PRESENTCONDITION_STATE_UPDATE_ACK(
    const proto::GS_USER_PRESENTCONDITION_STATE_UPDATE_ACK& message) {
    // Set before the event, because the event names no state and its listeners have to look it up
    // in the model.
    User::UserBaseData().PresentConditionState = message.State();
    Tell(GameEvent::ID::UI_CHANGE_PRESENTCONDITION_STATE);
}
void OnRecvHandle::GS_USER_LANGUAGE_UPDATE_ACK(const proto::GS_USER_LANGUAGE_UPDATE_ACK& message) {
    Language::Instance().SetLanguage(static_cast<eLANGUAGE_CODE>(message.Language()));
}
void OnRecvHandle::GS_USER_ENVIRONMENT_UPDATE_ACK(const proto::GS_USER_ENVIRONMENT_UPDATE_ACK&) {
    Tell(GameEvent::ID::DATA_BASE_INFO_PUSHOPTION);
}
void OnRecvHandle::GS_USER_CUSTOMIZING_CHANGE_NFY(const proto::GS_USER_CUSTOMIZING_CHANGE_NFY& message) {
    Store(message.Customizing(), message.NewMark());
}
void OnRecvHandle::GS_USER_EMOTION_UPDATE_NFY(const proto::GS_USER_EMOTION_UPDATE_NFY& message) {
    User::EmotionContainer().Refresh(message.Emotion());
    // Bombs and animals each have a respawn event; for another type the container is refreshed and
    // no event is raised here.
    const auto kind = static_cast<EnumEmotionType>(message.EmotionType());
    if (kind == EnumEmotionType::Bomb) Tell(GameEvent::ID::DATA_BASE_INFO_EMOTION_BOMB_RESPAWN);
    if (kind == EnumEmotionType::Animal) Tell(GameEvent::ID::DATA_BASE_INFO_EMOTION_ANIMAL_RESPAWN);
}
void OnRecvHandle::GS_USER_BIRTHDAY_SHIELD_NOTICE_NFY(const proto::GS_USER_BIRTHDAY_SHIELD_NOTICE_NFY& message) {
    // Queued as a job instead of shown at once, so the notice takes its turn with the scenes that
    // other messages push.
    SubSequentJobManager::Push(SubSequentJob_ShieldNotice{message.NoticeType(), message.EndTime()});
}
void OnRecvHandle::GS_USER_SHIELD_LOG_NFY(const proto::GS_USER_SHIELD_LOG_NFY& message) {
    auto& logs = User::ShieldLogContainer();
    // One message serves both directions: RemoveFlag decides whether the listed logs are merged
    // into the container or taken out of it.
    if (!message.RemoveFlag()) {
        logs.Upsert(message.ShieldLog());
        return;
    }
    std::vector<std::uint64_t> ids;
    // Remove works with IDs while the message brings whole logs, so the container's own function
    // derives an ID from each.
    for (const auto& log : message.ShieldLog()) ids.push_back(ShieldLogContainer::ExportObjID(log));
    logs.Remove(ids);
}

// The player needn't be told when another player can't be shown.
void OnRecvHandle::GS_USER_COMMANDER_INFO_ACK(const proto::GS_USER_COMMANDER_INFO_ACK* message,
                                              const IPACKET_ERROR* error) {
    // No error counts as code 0, so the comparison below needs no null test of its own.
    const auto code = static_cast<proto::Error>(error ? error->code : 0);
    // Has to stand before ShowErrorMsg, which would otherwise put these two codes on the screen.
    if (code == proto::Error::E_USER_DORMANT || code == proto::Error::E_USER_NOT_FOUND) return;
    // The null test on the message isn't covered by the error test: an error with code 0 gets past
    // ShowErrorMsg and still brings no message.
    if (NetErrorHelper::ShowErrorMsg(error) || !message || !message->CommanderShow()) return;
    Raise(UI_INFO_TARGETUSER_DATA{std::make_shared<CommanderShowObj>(*message->CommanderShow())});
}
// These three take the error themselves, so Run doesn't call ShowErrorMsg for them and a refusal
// shows nothing on this path.
void OnRecvHandle::GS_USER_FIND_NAME_ACK(const proto::GS_USER_FIND_NAME_ACK*, const IPACKET_ERROR*) {}
void OnRecvHandle::GS_USER_FIND_NAME_NEW_ACK(const proto::GS_USER_FIND_NAME_NEW_ACK*, const IPACKET_ERROR*) {}
void OnRecvHandle::GS_USER_CONFIRM_RECOMMEND_GUILD_ACK(const proto::GS_USER_CONFIRM_RECOMMEND_GUILD_ACK*,
                                                       const IPACKET_ERROR*) {}
void OnRecvHandle::GS_USER_RECOMMEND_GUILD_NFY(const proto::GS_USER_RECOMMEND_GUILD_NFY* message,
                                               const IPACKET_ERROR*) {
    // A refusal comes without a message and is dropped here without telling the player.
    if (!message) return;
    const int texts = CLIENT_GUILD_INFO::Instance().GetRecommendInfoCount();
    // One index, drawn once, goes both to the manager and to the popup, so the two refer to the
    // same text. With 5 texts it lies between 0 and 4.
    const int index = static_cast<int>(RandomBelow(texts));
    GuildManager::SetRecommendGuild(std::make_shared<GuildBaseInfoObj>(*message), index);
    Raise(UI_GUILD_RECOMMEND_POPUP{.infoIndex = index});
}

// The player's characters

void OnRecvHandle::GS_USER_SECONDARY_LIST_ACK(const proto::GS_USER_SECONDARY_LIST_ACK& message) {
    User::UserListContainer().Upsert(message.User());
}
void OnRecvHandle::GS_USER_DELETE_DEL_ACK(const proto::GS_USER_DELETE_DEL_ACK& message) {
    User::UserListContainer().Remove(static_cast<std::uint64_t>(message.UserID()));
}
// Ends the session of the present character, after a new one was created or another was chosen.
// The order matters: the advertising state and the cached key belong to the old character, so both
// are dropped before the reboot and not carried into the next start.
static void BecomeAnother() {
    AdvertiseManager::ForgetPlayer();
    LocalData::ResetCachedAuthKey();
    GameFlow::Reboot();
}
void OnRecvHandle::GS_USER_SECONDARY_CREATE_ACK(const proto::GS_USER_SECONDARY_CREATE_ACK&) {
    BecomeAnother();
}
void OnRecvHandle::GS_USER_SECONDARY_LOGIN_ACK(const proto::GS_USER_SECONDARY_LOGIN_ACK&) {
    BecomeAnother();
}

// Marks and blocks

void OnRecvHandle::GS_USER_BLOCKINFO_NFY(const proto::GS_USER_BLOCKINFO_NFY& message) {
    User::BlockContainer().Set(message.BlockInfos());
}
void OnRecvHandle::GS_USER_NEWMARK_UPDATE_NFY(const proto::GS_USER_NEWMARK_UPDATE_NFY& message) {
    Store(message.NewMark());
}
void OnRecvHandle::GS_USER_NEWMARK_DELETE_ACK(const proto::GS_USER_NEWMARK_DELETE_ACK& message) {
    User::NewMarkContainer().Remove(Taken<std::vector<ObjID>>(message.NewMarkID()));
}
void OnRecvHandle::GS_USER_BOOKMARK_CREATE_ACK(const proto::GS_USER_BOOKMARK_CREATE_ACK& message) {
    auto& bookmarks = User::BookMarkContainer();
    // Tells a new bookmark from a changed one: with 4 before and 5 after the Upsert the toast
    // appears, while an Upsert that overwrites an existing entry leaves 4 and stays silent.
    const int before = bookmarks.Count();
    bookmarks.Upsert(message.BookmarkInfos());
    if (bookmarks.Count() > before) ToastMessage::Show(Util::Text("COMMON_BOOKMARK_ADD_BOOKMARK_NOTICE"));
}
void OnRecvHandle::GS_USER_BOOKMARK_MODIFY_ACK(const proto::GS_USER_BOOKMARK_MODIFY_ACK& message) {
    // A changed bookmark goes through the same Upsert as a new one, but without counting, as there
    // is no toast to decide on.
    User::BookMarkContainer().Upsert(message.BookmarkInfos());
}
void OnRecvHandle::GS_USER_BOOKMARK_DELETE_ACK(const proto::GS_USER_BOOKMARK_DELETE_ACK& message) {
    User::BookMarkContainer().Remove(Taken<std::vector<ObjID>>(message.BookmarkGameObjIDs()));
}

// The servers, and what applies to all players of a server

static void ReplaceServers(const proto::List<proto::INFO_SERVER>& servers) {
    auto& known = Global::ServerListManager();
    // The focus goes to the player's own server only while no server is known. The test must
    // precede Clear: after it the count would be 0 each time, and every new list would take the
    // focus away from the server the player has chosen.
    if (known.Count() == 0) known.SetFocusMyServer();
    // Clearing first makes the message the whole truth: a server that it no longer names
    // disappears, which an Upsert alone wouldn't achieve.
    known.Clear();
    known.Upsert(servers);
}
void OnRecvHandle::GS_SERVER_LIST_ACK(const proto::GS_SERVER_LIST_ACK& message) {
    ReplaceServers(message.ServerInfos());
}
void OnRecvHandle::GS_SERVER_LIST_NFY(const proto::GS_SERVER_LIST_NFY& message) {
    ReplaceServers(message.ServerInfos());
}
void OnRecvHandle::GS_SERVER_NEWBIE_ID_NFY(const proto::GS_SERVER_NEWBIE_ID_NFY& message) {
    RuntimeData::NewbieServerID = message.ServerID();
}
void OnRecvHandle::GS_SERVER_CONTENTSTATE_NFY(const proto::GS_SERVER_CONTENTSTATE_NFY& message) {
    Global::ContentStateManager().Refresh(message.ContentStates());
}
void OnRecvHandle::GS_SERVER_NOTICE_UPDATE_NFY(const proto::GS_SERVER_NOTICE_UPDATE_NFY& message) {
    auto& notices = User::SystemNoticeContainer();
    // The notices are replaced within LockGameEvent and before Init, so the gadget is set up again
    // when the new list is already in place.
    notices.LockGameEvent([&] { notices.Set(message.NoticeInfos()); });
    GUI_RollingSystemMessageGadget::Init();
}

void OnRecvHandle::GS_ROLE_INFO_LIST_ACK(const proto::GS_ROLE_INFO_LIST_ACK& message) {
    // A whole list goes to Refresh, while the messages about a single role use Upsert.
    Global::RoleManager().Refresh(message.RoleInfos());
}
// These handlers differ only in the type of their message, so a macro writes them.
// GS_ROLE_ASSIGN_NFY stands apart because it also shows a toast.
#define ROLE(name)                                        \
    void OnRecvHandle::name(const proto::name& message) { \
        Global::RoleManager().Upsert(message.RoleInfo()); \
    }
ROLE(GS_ROLE_INFO_NFY)
ROLE(GS_ROLE_ASSIGN_ACK)
ROLE(GS_ROLE_DISCHARGE_ACK)
ROLE(GS_ROLE_DISCHARGE_NFY)
#undef ROLE
// Tells who was given a title ("Commander X was made general"), or who is wanted.
static void ToastAssignRole(const proto::INFO_ROLE& role) {
    const auto kind = static_cast<std::int64_t>(ObjID(role.RoleID()).KIND());
    const auto* const row = COMMON_ROLE_INFO::Instance().GetTABLE(kind);
    const auto name = Taken<std::string>(role.UserName());
    // Stays silent for a role missing from the table, for an empty name and for types other than
    // Wanted and Appoint. The test of the row comes first, since the type is read through it.
    if (!row || name.empty() || (row->Type != EnumRoleType::Wanted && row->Type != EnumRoleType::Appoint)) return;
    // After the test above only two types are left, so one bool picks both the text and the
    // argument of the toast. A third type would need both choices and that test changed together.
    const bool wanted = row->Type == EnumRoleType::Wanted;
    ToastMessage::Show(
        Util::TextFormat(wanted ? "CITY_USERTITLE_WANTED_NOTICE00" : "CITY_USERTITLE_APPOINTMENT_NOTICE00",
                         Util::MakeTextNameTagOnly(name), Util::Text(row->NameKey)),
        ToastMessage::EVENT_TOAST,
        wanted ? ToastMessage::EVENT_ROLE_WANTED_ARGUMENT : ToastMessage::EVENT_ROLE_ASSIGNMENT_ARGUMENT);
}
void OnRecvHandle::GS_ROLE_ASSIGN_NFY(const proto::GS_ROLE_ASSIGN_NFY& message) {
    Global::RoleManager().Upsert(message.RoleInfo());
    // Upsert is given the pointer itself, but the toast needs a record, so it runs only when there
    // is one.
    if (message.RoleInfo()) ToastAssignRole(*message.RoleInfo());
}

void OnRecvHandle::GS_RANK_RANKUSER_NFY(const proto::GS_RANK_RANKUSER_NFY& message) {
    User::UserRankContainer().Upsert(message.RankUserInfos());
}
// This answer and the two after it share RankingManager::Set and differ in what they pass before
// the infos: nothing, a rank kind or a season.
void OnRecvHandle::GS_RANK_SIMPLE_ACK(const proto::GS_RANK_SIMPLE_ACK& message) {
    Global::RankingManager().Set(message.RankInfos());
}
void OnRecvHandle::GS_RANK_LIST_ACK(const proto::GS_RANK_LIST_ACK& message) {
    Global::RankingManager().Set(message.RankKIND(), message.RankInfos());
}
void OnRecvHandle::GS_RANK_SEASON_POINT_LIST_ACK(const proto::GS_RANK_SEASON_POINT_LIST_ACK& message) {
    Global::RankingManager().Set(message.CurSeason(), message.SeasonPointInfos());
}
void OnRecvHandle::GS_WORLDWAR_SCHEDULE_NFY(const proto::GS_WORLDWAR_SCHEDULE_NFY& message) {
    WorldWarManager::Instance().UpdateScheduleInfo(message.WorldWarSchedule());
}

void OnRecvHandle::GS_DEVELOP_GM_BOT_SEQUENCE_SET_ACK(const proto::GS_DEVELOP_GM_BOT_SEQUENCE_SET_ACK&) {
    // The text is a literal shown as it stands, not a key looked up with Util::Text as in the
    // bookmark toast.
    ToastMessage::Show("GS_DEVELOP_GM_BOT_SEQUENCE_SET_ACK complete");
}

}  // namespace game
