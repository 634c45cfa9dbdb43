/*
 * Holds what the client knows about the player's guild in one Contents object behind a singleton,
 * which the static accessors reach into. SetData fills it from a full guild message, while the
 * smaller setters apply single changes and mostly do nothing without a guild. Clear swaps the
 * whole object for a fresh one, so no container has to be reset by hand. Listeners learn of
 * changes through events that are raised after the data is stored.
 */
#include "model/guild/MyGuild.h"

#include "core/events/GameEventHandler.h"
#include "core/events/Raise.h"
#include "data/shown/NameTag.h"
#include "data/typed/AsWritten.h"
#include "events/ClientEvents.h"
#include "model/User.h"
#include "model/buffs/CUserBuffManager.h"
#include "model/chat/ChatManager.h"
#include "model/field/FODCity.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "model/guild/AllianceContents.h"
#include "model/guild/GuildAssetTaxContainer.h"
#include "model/guild/GuildBaseInfo.h"
#include "model/guild/GuildBookmarkContainer.h"
#include "model/guild/GuildBuildingContainer.h"
#include "model/guild/GuildClientNudgeContainer.h"
#include "model/guild/GuildFestivalContainer.h"
#include "model/guild/GuildGemMineContainer.h"
#include "model/guild/GuildGiftContainer.h"
#include "model/guild/GuildInvaderEventContainer.h"
#include "model/guild/GuildJoinApplyContainer.h"
#include "model/guild/GuildLogContainer.h"
#include "model/guild/GuildLoginMessages.h"
#include "model/guild/GuildMemberContainer.h"
#include "model/guild/GuildMemberWorkerContainer.h"
#include "model/guild/GuildNoticeContainer.h"
#include "model/guild/GuildRankNameContainer.h"
#include "model/guild/GuildResearchContainer.h"
#include "model/guild/GuildRoleContainer.h"
#include "model/guild/GuildSiegeWarReservationContainer.h"
#include "model/guild/GuildSupportAssetContainer.h"
#include "net/messages/Nested.h"
#include "net/proto/INFO_GUILD.h"
#include "requests/Field.h"

namespace game {

// The containers come from GuildContents.def, which is included again below to define their
// accessors. A line added there therefore yields both the member and its accessor.
struct MyGuild::Contents {
    GuildBaseInfoObj BaseInfo;
    CUserBuffManager BuffManager{EnumBuffType::GuildPassive}, AreaBuffManager{EnumBuffType::GuildArea};
#define CONTENT(name) const Ptr<game::name> name = game::name::New();
#include "model/guild/GuildContents.def"
#undef CONTENT
};

MyGuild::MyGuild() : m_contents(std::make_unique<Contents>()) {}
MyGuild::~MyGuild() = default;

// The container is looked up anew at each call. A reference kept from before Clear doesn't lead to
// the new container, so call the accessor again instead of storing its result.
#define CONTENT(name)                        \
    game::name& MyGuild::name() {            \
        return *Instance().m_contents->name; \
    }
#include "model/guild/GuildContents.def"
#undef CONTENT

const GuildBaseInfoObj& MyGuild::BaseInfo() {
    return Instance().m_contents->BaseInfo;
}
ObjID MyGuild::GuildID() {
    return BaseInfo().MyObjID;
}

// Joining and leaving

void MyGuild::Clear() {
    // The new contents are built first but put in place last. Until then the accessors and GuildID
    // still reach the old guild, which the clean-up below needs.
    auto contents = std::make_unique<Contents>();
    if (Exists()) {
        GuildBookmarkContainer().Clear();  // also takes the guild's marks off the map
        GuildRoleContainer().Clear();      // also withdraws the buffs of the player's post
        GameEventHandler::Instance().AddUpdatedEvent(GameEvent::ID::UPDATE_USER_BUFF);
        // The user's own guild id decides what this is. If it still names this guild, the nudges
        // are carried over and the chat stays joined; so when he leaves, that id has to change
        // before Clear is called. The right side of the assignment is the accessor to the old
        // container, not a new object.
        if (GuildID() == User::Instance().GuildID) {  // after a login, the player needn't see everything again
            *contents->GuildClientNudgeContainer = GuildClientNudgeContainer();
        } else {
            ChatManager::ChatContainer().LeaveGuild(GuildID().Value1());
        }
    }
    Instance().m_contents = std::move(contents);
}

// Adds or updates records with the container's events locked, since SetData announces everything
// with one event at its end. Records that the message doesn't name are not removed here; a list
// that must be replaced has to be cleared first, as the mines are.
template <class Container, class Records>
static void Fill(Container& container, const Records& records) {
    container.LockGameEvent([&] { container.Upsert(records); });
}
// A message without base data is ignored as a whole. The base info is stored before the containers
// because later steps depend on it: SetResearch returns without a guild, and support shipments are
// matched against the guild's id.
void MyGuild::SetData(const proto::INFO_GUILD& guild) {
    if (!guild.GuildBase()) return;
    const auto& alliance = proto::OrEmpty(guild.AllianceGroup());
    // Taken before the base info is overwritten, for the event at the end.
    const ObjID before = GuildID();
    Instance().m_contents->BaseInfo.SetData(*guild.GuildBase());
    Instance().m_contents->BaseInfo.SetData(alliance);
    // SetResearch writes to two containers, so both are locked around it.
    GuildResearchContainer().LockGameEvent(
        [&] { GuildResearchContributeContainer().LockGameEvent([&] { SetResearch(guild.Research()); }); });
    GuildNoticeContainer().LockGameEvent([&] {
        GuildNoticeContainer().Upsert(guild.Notices());
        GuildNoticeContainer().SetMainNoticeID(guild.MainNoticeID());
    });
    Fill(GuildBuildingContainer(), guild.Buildings());
    Fill(GuildMemberWorkerContainer(), guild.MemberWorkers());
    Fill(GuildRankNameContainer(), guild.GuildBase()->RankNames());
    // Mines that the message doesn't name are gone.
    GuildGemMineContainer().LockGameEvent([&] { GuildGemMineContainer().Clear(); });
    Fill(GuildGemMineContainer(), guild.Mines());
    Fill(GuildLogContainer(), guild.RecentLog());
    GuildGiftContainer().LockGameEvent([&] {
        SetGifts(guild.NewGifts());
        GuildGiftContainer().SetGuildGiftBox(guild.GiftBox());
    });
    Fill(GuildAssetTaxContainer(), guild.Tax());
    Fill(GuildSupportAssetContainer(), guild.SupportAsset());
    Fill(GuildJoinApplyContainer(), guild.GuildApply());
    Fill(GuildFestivalContainer(), guild.FestivalMission());
    Fill(GuildAllianceJoinApplyContainer(), guild.AllianceApply());
    GuildAllianceGroupContainer().Set(alliance);
    GuildFestivalContainer().SetState(guild.FestivalBase());
    Fill(GuildInvaderEventContainer(), guild.InvaderEvent());
    Fill(GuildRoleContainer(), guild.GuildRole());
    Fill(GuildBookmarkContainer(), guild.Bookmarks());
    GuildSiegeWarReservationContainer().SetSchedule(guild.SiegeWarReserveSchedule());
    Fill(GuildSiegeWarReservationContainer(), guild.SiegeWarReserve());
    GrantCityBuffs();
    // Raised last, when listeners can read all the new data. Two equal ids mean a refresh of the
    // same guild, different ones a change of guild.
    Raise(DATA_BASE_INFO_GUILD{before, GuildID()});
}
// Locks no events itself, so a caller that wants silence has to lock both containers, as SetData
// does.
void MyGuild::SetResearch(const proto::INFO_GUILD_RESEARCH* research) {
    if (!research || !Exists()) return;
    GuildResearchContainer().SetResearch(*research);
    GuildResearchContributeContainer().Upsert(research->Contribution());
}
// The gifts come as packed bytes. If they can't be unpacked into an array, the stored gifts stay
// as they are.
void MyGuild::SetGifts(proto::Bytes packed) {
    if (const Nested<proto::INFO_GUILD_GIFT_ARRAY> gifts(packed); gifts) GuildGiftContainer().Upsert(gifts->Array());
}
// The message is the complete list: members that it doesn't name disappear, unlike with Fill. One
// lock spans both steps, so the emptied list isn't announced in between.
void MyGuild::SetMembers(const proto::List<proto::INFO_GUILD_MEMBER>& members) {
    GuildMemberContainer().LockGameEvent([&] {
        GuildMemberContainer().Clear();
        GuildMemberContainer().Upsert(members);
    });
}

// Changes

void MyGuild::ModifyBaseInfo(const std::function<void(GuildBaseInfoObj&)>& change) {
    // The change works directly on the stored object, and the event follows even if nothing
    // differs. The callback must not call Clear, which would destroy the object that it is
    // holding.
    if (!Exists()) return;
    change(Instance().m_contents->BaseInfo);
    Raise(GameEvent::ID::DATA_BASE_INFO_GUILD_BASEINFO);
}
void MyGuild::SetRebuildPoint(std::int64_t point, std::int64_t time) {
    if (!Exists()) return;
    GuildBaseInfoObj& info = Instance().m_contents->BaseInfo;
    // The old value is kept for the event: going from 5 to 8 sends 5 and 8. The time is stored
    // before the event, so listeners find both values up to date.
    const std::int64_t before = std::exchange(info.RebuildPoint, point);
    info.RebuildPointTime = time;
    Raise(DATA_BASE_INFO_GUILD_REBUILD_POINT{before, point});
}
void MyGuild::SetAllianceData(const proto::INFO_GUILD_ALLIANCE_GROUP& group) {
    if (!Exists()) return;
    Instance().m_contents->BaseInfo.SetData(group);
    // Buffs are granted after the new alliance data is stored, in the same order as in SetData.
    GrantCityBuffs();
    Raise(GameEvent::ID::DATA_BASE_INFO_GUILD_ALLIANCE);
}
// The former master drops to R1 and the new one rises to R5. As R5 is set second, it wins if both
// ids are the same. The base info repeats the master's id and name, so it has to change along with
// the ranks.
void MyGuild::ChangeMaster(const ObjID& from, const ObjID& to) {
    auto& members = GuildMemberContainer();
    members.ModifyRank(from.DatabaseID(), EnumGuildMemberRank::R1);
    members.ModifyRank(to.DatabaseID(), EnumGuildMemberRank::R5);
    const auto master = members.GetData(to.DatabaseID());
    if (!master) return;  // the message is about another guild
    ModifyBaseInfo([&](GuildBaseInfoObj& info) {
        info.MasterID = to;
        info.MasterName = master->Name;
    });
}

// A rank that the guild hasn't named gets the default name.
std::string MyGuild::GetRankName(EnumGuildMemberRank rank) {
    const auto name = GuildRankNameContainer().GetData(GuildRankNameContainer::IDOf(rank));
    return name ? Util::AsWritten(name->RankName) : Util::GetDefaultGuildRankName(static_cast<std::int64_t>(rank));
}

// Buffs

void MyGuild::Grant(const ObjID& source, std::span<const ObjID> skills) {
    // Both managers receive the same skills, though each is set up for its own type of buff. The
    // source is part of the contributor, which keeps the grants of one city apart from those of
    // another.
    Instance().m_contents->BuffManager.Grant({eBuffContributor::Guild, source}, skills);
    Instance().m_contents->AreaBuffManager.Grant({eBuffContributor::Guild, source}, skills);
}
void MyGuild::GrantCityBuffs() {
    // Each city grants under its own id, and an empty list of buffs is passed on too instead of
    // being skipped.
    for (const auto& city : Field::FieldObjectContainer().Cities()) Grant(city->MyObjID, city->BuffsOfMyGuild());
}
const CUserBuffManager& MyGuild::BuffManager() {
    return Instance().m_contents->BuffManager;
}
const CUserBuffManager& MyGuild::AreaBuffManager() {
    return Instance().m_contents->AreaBuffManager;
}

// Events

void MyGuild::OnCreateSingleton() {
    // With the highest priority, a translated notice is stored before listeners of lower priority
    // react to the same event. An event handled in OnDispatchGameEvent must also be listed here.
    GameEventHandler::Instance().Dispatcher().AttachListener(
        {this, &MyGuild::OnDispatchGameEvent}, eEventPriority::Highest,
        {GUILDNOTICE_TRANSLATED::ID, GameEvent::ID::DATA_BASE_INFO_GUILD_SIEGEWAR_RESERVE_SCHEDULE});
}
void MyGuild::OnDestroySingleton() {
    // Names the same object and method as when attaching. Without this the dispatcher would keep a
    // pointer to a destroyed singleton.
    GameEventHandler::Instance().Dispatcher().DetachListener({this, &MyGuild::OnDispatchGameEvent});
}
void MyGuild::OnDispatchGameEvent(std::string_view eventID, const EventParam& param) {
    if (!Exists()) return;
    // This event brings no dates that are used here; it prompts a request to the server. The other
    // event carries the translation itself, which goes straight into the stored notice.
    if (eventID == GameEvent::ID::DATA_BASE_INFO_GUILD_SIEGEWAR_RESERVE_SCHEDULE) {
        SendHandle::SendGS_FIELD_CITY_SIEGEWAR_RESERVE_NEWMARK_REQ();
    } else if (const auto* const translated = param.As<GUILDNOTICE_TRANSLATED>()) {
        GuildNoticeContainer().Modify(translated->GuildNoticeID, [&](GuildNoticeObj& notice) {
            notice.TranslatedText = translated->strTraslatedText;
            notice.TranslatedLanguage = translated->strTraslatedLanguage;
        });
    }
}

}  // namespace game
