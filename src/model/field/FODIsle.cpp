/*
 * Fills the three kinds of isle on the field map: players' bases, outposts and resource points.
 * Each takes a simple and a detailed record, and templates copy the fields that both descriptions
 * of a base or an outpost share. A simple record without its description changes none of the
 * fields copied here, while a detailed one falls back on an empty description. Resource points get
 * their name from a table, not from the record, so it is looked up anew after each record.
 */
#include "model/field/FODIsle.h"

#include "core/text/Format.h"
#include "core/time/TimeCheck.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_ISLE_RESOURCE_INFO.h"
#include "data/tables/COMMON_ROLE_INFO.h"
#include "data/typed/AsWritten.h"
#include "net/messages/Take.h"
#include "net/proto/INFO_GAMEOBJECT.h"
#include "net/proto/INFO_SIMPLE.h"

namespace game {

// Takes what short and detailed descriptions of bases and outposts have in common.
template <class Isle, class Description>
static void TakeIsle(Isle& isle, const Description& from) {
    Take(isle.Name, from.Name());
    Take(isle.Level, from.LV());
    isle.State = static_cast<std::uint32_t>(from.State());
    Take(isle.GuildID, from.GuildID());
    Take(isle.GuildNick, from.GuildNick());
    Take(isle.GuildMark, from.GuildMark());
    Take(isle.HomeServerID, from.HomeServer());
}

// Players' bases

template <class Description>
static void TakeUser(FODIsleUser& isle, const Description& from) {
    TakeIsle(isle, from);
    Take(isle.Nationality, from.Nationality());
    Take(isle.Rank, from.CommanderRank());
    Take(isle.IsleSkin, from.IsleSkin());
    Take(isle.RoleKind, from.RoleKind());
    // Only the value 1 counts as set; any other number gives false.
    isle.MoveIsleState = from.MoveIsleState() == 1;
}
void FODIsleUser::SetData(const proto::INFO_SIMPLE_GAMEOBJECT& record) {
    FieldObjectData::SetData(record);
    if (const auto* const isle = record.Description<proto::INFO_SIMPLE_DESC_ISLE_USER>()) TakeUser(*this, *isle);
}
void FODIsleUser::SetData(const proto::INFO_GAMEOBJECT& record) {
    FieldObjectData::SetData(record);
    const auto& isle = OrEmpty(record.Description<proto::INFO_GAMEOBJECT_DESC_ISLE_USER>());
    TakeUser(*this, isle);
    // The image comes with the detailed record alone; a simple one leaves it as it was.
    Take(ImageID, isle.ImageID());
}

bool FODIsleUser::IsWanted() const {
    // A RoleKind of 0 or less stands for no role, so the table isn't asked.
    const auto* const role = RoleKind > 0 ? COMMON_ROLE_INFO::Instance().GetTABLE(RoleKind) : nullptr;
    return role && role->PublicOnMap == COMMON_ROLE_INFO::WANTED_PUBLIC_ON_MAP_NUM;
}

// Outposts

template <class Description>
static void TakeOutpost(FODIsleOutpost& outpost, const Description& from) {
    TakeIsle(outpost, from);
    Take(outpost.Status, from.Status());
    Take(outpost.TaskBeginTime, from.BeginTime());
    Take(outpost.TaskEndTime, from.EndTime());
}
void FODIsleOutpost::SetData(const proto::INFO_SIMPLE_GAMEOBJECT& record) {
    FieldObjectData::SetData(record);
    if (const auto* const outpost = record.Description<proto::INFO_SIMPLE_DESC_ISLE_OUTPOST>()) {
        TakeOutpost(*this, *outpost);
        // Only the simple record brings the owner, so a detailed one doesn't change it here.
        Take(OwnerID, outpost->OwnerID());
    }
}
void FODIsleOutpost::SetData(const proto::INFO_GAMEOBJECT& record) {
    FieldObjectData::SetData(record);
    const auto& outpost = OrEmpty(record.Description<proto::INFO_GAMEOBJECT_DESC_ISLE_OUTPOST>());
    TakeOutpost(*this, outpost);
    Take(nDefaultNameNumber, outpost.Number());
    Take(Rank, outpost.CommanderRank());
    Take(HP, outpost.HP());
    Take(HPMAX, outpost.HPMAX());
    Take(ChangeTime, outpost.ChangeTime());
}

// Level 5 and the name Rock give "Lv.5 Rock"; with the guild nick ABC it becomes "Lv.5[ABC] Rock".
std::string FODIsleOutpost::GetOutpostName() const {
    return Util::AsWritten(GuildNick.empty() ? *Format("Lv.{0} {1}", Level, Name)
                                             : *Format("Lv.{0}[{1}] {2}", Level, GuildNick, Name));
}
bool FODIsleOutpost::IsChangeNameCoolTimePassed() const {
    // The wait is counted from ChangeTime, which arrives only with the detailed record; before
    // that, the answer says nothing about the last renaming.
    return Util::IsTimeExpired(Util::ConvertUTCSecondsToDateTime(ChangeTime),
                               std::chrono::seconds(COMMON_CONST_INFO::OUTPOST_CHANGE_NAME_COOLTIME));
}

// Resource points

void FODIsleResource::SetData(const proto::INFO_SIMPLE_GAMEOBJECT& record) {
    FieldObjectData::SetData(record);
    if (const auto* const resource = record.Description<proto::INFO_SIMPLE_DESC_ISLE_RESOURCE>()) {
        Take(Level, resource->LV());
        Take(GuildID, resource->GuildID());
        Take(Status, resource->Status());
        Take(SuperRewards, resource->SuperRewards());
        Take(TaskEndTime, resource->TaskEndTime());
    }
    // Must follow the level, since the name depends on it. It also runs without a description, so
    // the point has a name even then if the table has a row for its present level.
    SetName();
}
void FODIsleResource::SetData(const proto::INFO_GAMEOBJECT& record) {
    FieldObjectData::SetData(record);
    const auto* const described = record.Description<proto::INFO_GAMEOBJECT_DESC_ISLE_RESOURCE>();
    const auto& resource = OrEmpty(described);
    Take(Level, resource.LV());
    Take(GuildID, resource.FieldResourceGuild());
    Take(Status, resource.FieldResourceStatus());
    Take(FieldResourceAmount, resource.FieldResourceAmount());
    Take(FieldResourceCollected, resource.FieldResourceCollected());
    // Unlike the fields above, the end time is kept when there is no description, so a value from
    // an earlier simple record survives.
    if (described) Take(TaskEndTime, resource.TaskEndTime());
    SetName();
}
void FODIsleResource::SetName() {
    // The row is found by kind and level together, so the same kind of point can change its name
    // with its level.
    const auto* const row =
        COMMON_ISLE_RESOURCE_INFO::Instance().GetTABLE(static_cast<std::int64_t>(MyObjID.KIND()), Level);
    // Without a row the name becomes empty, so that the name of a former level doesn't remain.
    Name = row ? row->Name : std::string_view();
}

}  // namespace game
