/*
 * Fills a monster of the field map from two sources. The constructor looks up its fixed properties
 * by the kind in its id, and SetData then adds what the server reports, in a simple or a full
 * record. Both forms let the base class read the record first and then look for a description as a
 * raid monster, an AI monster or a plain one.
 */
#include "model/field/FODMonster.h"

#include "data/tables/COMMON_MONSTER_INFO.h"
#include "model/User.h"
#include "model/guild/GuildRelations.h"
#include "net/messages/Take.h"
#include "net/proto/INFO_GAMEOBJECT.h"
#include "net/proto/INFO_SIMPLE.h"

namespace game {

FODMonster::FODMonster(const ObjID& id) : FieldObjectData(id) {
    const auto* const row = COMMON_MONSTER_INFO::Instance().GetTABLE(static_cast<std::int64_t>(id.KIND()));
    // An unknown kind keeps the defaults, so its type stays Normal.
    if (!row) return;
    Name = row->FullName;
    Level = static_cast<std::int32_t>(row->Level);
    eMonsterType = static_cast<EnumMonsterType>(row->Type);
}

void FODMonster::SetData(const proto::INFO_SIMPLE_GAMEOBJECT& record) {
    FieldObjectData::SetData(record);
    if (const auto* const raided = record.Description<proto::INFO_SIMPLE_DESC_RAID_MONSTER>()) {
        Take(HP, raided->HP());
        Take(HPMax, raided->HPMax());
        Take(RaidOwnerID, raided->RaidOwnerID());
        Take(RaidEndTime, raided->RaidEndTime());
        // This must follow RaidOwnerID, which decides whether the raid is the player's guild's.
        TakeMyGuild();
    } else if (const auto* const ofGuild = record.Description<proto::INFO_SIMPLE_DESC_AI_MONSTER>()) {
        State = ofGuild->State();
        Take(GuildID, ofGuild->GuildID());
    } else if (const auto* const monster = record.Description<proto::INFO_SIMPLE_DESC_MONSTER>()) {
        Take(SuperRewards, monster->SuperRewards());
    }
}

void FODMonster::SetData(const proto::INFO_GAMEOBJECT& record) {
    FieldObjectData::SetData(record);
    const auto& raided = OrEmpty(record.Description<proto::INFO_GAMEOBJECT_DESC_RAID_MONSTER>());
    const auto& ofGuild = OrEmpty(record.Description<proto::INFO_GAMEOBJECT_DESC_AI_MONSTER>());
    const auto& monster = OrEmpty(record.Description<proto::INFO_GAMEOBJECT_DESC_MONSTER>());
    // An absent description adds 0, so an AI monster of level 12 gets 0 + 12 + 0.
    Level = raided.LV() + ofGuild.LV() + monster.LV();  // only one of these descriptions is present
    Take(HP, raided.HP());
    Take(HPMax, raided.HPMAX());
    Take(RaidOwnerID, raided.RaidOwnerID());
    Take(RaidEndTime, raided.RaidEndTime());
    State = static_cast<std::uint32_t>(ofGuild.State());
    TakeMyGuild();
}

bool FODMonster::isMyGuildRaidMonster() const {
    // Zero means that no guild raids it, so it must not match a guild.
    return RaidOwnerID != 0 && !User::Instance().GuildID.IsEmpty() &&
           RaidOwnerID == User::Instance().GuildID.DatabaseID();
}
void FODMonster::TakeMyGuild() {
    // For another guild's raid, GuildID and GuildNick keep the values that they had.
    if (!isMyGuildRaidMonster()) return;
    GuildID = User::GuildDBID();
    GuildNick = GuildRelations::MyGuildNick();
}

}  // namespace game
