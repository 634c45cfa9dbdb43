/*
 * Fills cities and their towers from tables and from two kinds of server record. The constructors
 * look up the name by the object's ID; simple and detailed records then bring the holder and the
 * state. A simple record without a matching description leaves the fields taken here as they are,
 * while a detailed one without it is read as an empty description. IsHeldBy and BuffsOfMyGuild
 * work on what the last records left.
 */
#include "model/field/FODCity.h"

#include "data/loading/QdtManager.h"
#include "model/User.h"
#include "model/field/Cities.h"
#include "model/guild/GuildRelations.h"
#include "net/RuntimeData.h"
#include "net/messages/Take.h"
#include "net/proto/INFO_GAMEOBJECT.h"
#include "net/proto/INFO_SIMPLE.h"

namespace game {

FODCity::FODCity(const ObjID& id) : FieldObjectData(id) {
    const auto* const row = Util::CityRowOf(id);
    if (!row) return;
    Name = row->GetNameKey();
    Level = row->GetGrade();
}

template <class Description>
void FODCity::Take(const Description& city) {
    // The qualifier is needed: inside this class, plain Take would find the member template and
    // not the function that fills a field.
    game::Take(GuildNick, city.GuildNick());
    game::Take(NextStartRealTime, city.NextStartRealTime());
    game::Take(StartRealTime, city.StartRealTime());
    game::Take(EndRealTime, city.EndRealTime());
    game::Take(StartGameTime, city.StartGameTime());
    game::Take(EndGameTime, city.EndGameTime());
}
void FODCity::SetData(const proto::INFO_SIMPLE_GAMEOBJECT& record) {
    FieldObjectData::SetData(record);
    if (const auto* const city = record.Description<proto::INFO_SIMPLE_DESC_CITY>()) {
        Take(*city);
        game::Take(GuildID, city->GuildID());
        game::Take(ScheduleStatus, city->Status());
    }
}
void FODCity::SetData(const proto::INFO_GAMEOBJECT& record) {
    FieldObjectData::SetData(record);
    const auto& city = OrEmpty(record.Description<proto::INFO_GAMEOBJECT_DESC_CITY>());
    Take(city);
    game::Take(Level, city.LV());
    game::Take(SeizeGuildID, city.SiezeGuildID());
    // The detailed record names the holder by a full ID, the simple one by number. Value1 is that
    // number, so GuildID means the same after either record.
    GuildID = SeizeGuildID.Value1();
    game::Take(PreSeizedGuildID, city.PreSiezeGuildID());
    game::Take(ScheduleStatus, city.ScheduleStatus());
    game::Take(CityStatus, city.CityStatus());
    game::Take(GuildName, city.GuildName());
    game::Take(GuildMark, city.GuildMark());
    game::Take(SiegeWarCnt, city.SiegeWarCnt());
}

bool FODCity::IsHeldBy(const ObjID& guild) const {
    // Without this test, an empty guild would match a city that has no holder.
    if (guild.IsEmpty()) return false;
    // PreSeizedGuildID comes only with the detailed record, so a city known just from simple
    // records has no holder here during a siege.
    return IsDuringSiegeWar() ? PreSeizedGuildID == guild : GuildID == guild.Value1();
}

List<ObjID> FODCity::BuffsOfMyGuild() const {
    // CityStatus comes only with the detailed record, so it is not consulted before the details
    // are there. A GuildID below 1 counts as no holder.
    if (!HasDetailInfo || CityStatus == EnumCityStatus::Disabled || IsDuringSiegeWar() || GuildID < 1) return {};
    const bool isAllied =
        RuntimeData::IsServerType(EnumGameServerType::WorldWar) && GuildRelations::IsMyAlliance(GuildID);
    const auto* const row = Util::CityRowOf(MyObjID);
    return row && (GuildID == User::GuildDBID() || isAllied) ? row->GetBuffReward() : List<ObjID>();
}

// Towers

FODCityTower::FODCityTower(const ObjID& id) : FieldObjectData(id) {
    if (const auto* const row = QdtManager::GetQDTTower<IQDTTower>(static_cast<std::int64_t>(id.KIND()))) {
        Name = row->GetNameKey();
    }
}

void FODCityTower::SetData(const proto::INFO_SIMPLE_GAMEOBJECT& record) {
    FieldObjectData::SetData(record);
    if (const auto* const tower = record.Description<proto::INFO_SIMPLE_DESC_CITY_TOWER>()) {
        Take(GuildID, tower->GuildID());
        Take(OwnerCityID, tower->OwnerCityID());
        Take(GuildNick, tower->GuildNick());
        Take(UseSkillType, tower->UseSkillType());
    }
}
void FODCityTower::SetData(const proto::INFO_GAMEOBJECT& record) {
    FieldObjectData::SetData(record);
    const auto& tower = OrEmpty(record.Description<proto::INFO_GAMEOBJECT_DESC_CITY_TOWER>());
    Take(Level, tower.LV());
    Take(OwnerCityID, tower.CityID());
    Take(SeizeGuildID, tower.SiezeGuildID());
    // Keeps the number in step with the full ID, as for cities.
    GuildID = SeizeGuildID.Value1();
    Take(GuildName, tower.GuildName());
    Take(GuildNick, tower.GuildNick());
    Take(GuildMark, tower.GuildMark());
    Take(UseSkillType, tower.UseSkillType());
}

}  // namespace game
