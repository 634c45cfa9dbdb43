/*
 * Fills a guild building from whichever kind of description its record carries. The kinds differ
 * in their fields, so FindDescription picks the first one present and TakeBuilding copies what
 * that type offers, decided at compile time. The simple record also settles whether the server
 * runs the building and who owns it; the detailed one adds hit points and resource amounts.
 */
#include "model/field/FODGuildBuilding.h"

#include "data/tables/COMMON_GUILD_BUILDING_INFO.h"
#include "net/messages/Take.h"
#include "net/proto/INFO_GAMEOBJECT.h"
#include "net/proto/INFO_SIMPLE.h"

namespace game {

FODGuildBuilding::FODGuildBuilding(const ObjID& id) : FieldObjectData(id) {
    const auto* const row = COMMON_GUILD_BUILDING_INFO::Instance().GetDEFAULT(static_cast<std::int64_t>(id.KIND()));
    if (row) Name = row->Name;
}

// Takes the fields that this kind of description has. If it says nothing about the building's area, the defaults apply.
template <class Description>
static void TakeBuilding(FODGuildBuilding& building, const Description& from) {
    Take(building.Level, from.LV());
    Take(building.GuildID, from.GuildID());
    // Reset first, because a description type without these fields skips the lines below and would
    // leave the values of an earlier record.
    building.DeployedPriority = 0;
    building.AreaFunctionOpen = true;
    if constexpr (requires { from.GuildNick(); }) Take(building.GuildNick, from.GuildNick());
    if constexpr (requires { from.Status(); }) Take(building.Status, from.Status());
    if constexpr (requires { from.DeployedPriority(); }) Take(building.DeployedPriority, from.DeployedPriority());
    if constexpr (requires { from.AreaFunction(); }) building.AreaFunctionOpen = from.AreaFunction() != 0;
    if constexpr (requires { from.GuildMark(); }) Take(building.GuildMark, from.GuildMark());
}

// Calls `found` with the record's description if it is one of these kinds.
template <class... Descriptions, class Record, class Found>
static bool FindDescription(const Record& record, const Found& found) {
    // The comma makes the result true whatever `found` returns, so it tells only whether the
    // description was there.
    const auto take = [&](const auto* description) { return description && (found(*description), true); };
    // The fold stops at the first kind that is present, so `found` is called at most once.
    return (take(record.template Description<Descriptions>()) || ...);
}

void FODGuildBuilding::SetData(const proto::INFO_SIMPLE_GAMEOBJECT& record) {
    FieldObjectData::SetData(record);
    IsAI = false;
    AreaFunctionOpen = true;
    const auto take = [this](const auto& building) { TakeBuilding(*this, building); };
    const auto takeAI = [this](const auto& building) {
        TakeBuilding(*this, building);
        IsAI = true;
        // Set after TakeBuilding, so it has the last word over a status taken from the
        // description.
        Status = EnumGuildBuildingStatus::Active;
    };
    using namespace proto;
    // The server-run kinds are tried only if neither of the players' kinds is there. If none fits,
    // the level, guild and owner stay unchanged.
    if (!FindDescription<INFO_SIMPLE_DESC_GUILD_BUILDING, INFO_SIMPLE_DESC_GUILD_REGION_BUILDING>(record, take) &&
        !FindDescription<INFO_SIMPLE_DESC_AI_GUILD_BUILDING, INFO_SIMPLE_DESC_AI_GUILD_REGION_BUILDING>(record,
                                                                                                        takeAI)) {
        return;
    }
    // Looked up again because the shared code above doesn't take the colour, which is read from
    // this kind alone.
    if (const auto* const region = record.Description<INFO_SIMPLE_DESC_GUILD_REGION_BUILDING>()) {
        Take(SymbolColor, region->SymbolColor());
    }
    // IsAI serves as the kind, 0 or 1, so a server-run guild with number 7 gets another ID than a
    // players' guild with number 7.
    OwnerID = ObjID(EnumCategory::Guild, IsAI, GuildID);
}

void FODGuildBuilding::SetData(const proto::INFO_GAMEOBJECT& record) {
    FieldObjectData::SetData(record);
    // Only some kinds of description have these amounts; for the others they must be zero, not
    // left from an earlier record.
    HP = HPMAX = 0;
    FieldResourceAmount = FieldResourceCollected = 0;
    using namespace proto;
    const bool isDescribed =
        FindDescription<INFO_GAMEOBJECT_DESC_GUILD_BUILDING_BASE, INFO_GAMEOBJECT_DESC_GUILD_BUILDING_OUTPOST,
                        INFO_GAMEOBJECT_DESC_GUILD_BUILDING_RESOURCE, INFO_GAMEOBJECT_DESC_GUILD_BUILDING_REGION>(
            record, [this](const auto& building) {
                TakeBuilding(*this, building);
                if constexpr (requires { building.HPMAX(); }) {
                    Take(HP, building.HP());
                    Take(HPMAX, building.HPMAX());
                }
                if constexpr (requires { building.FieldResourceAmount(); }) {
                    Take(FieldResourceAmount, building.FieldResourceAmount());
                    Take(FieldResourceCollected, building.FieldResourceCollected());
                }
            });
    // Without a known description, an empty one is read, so that the fields and defaults of
    // TakeBuilding don't keep what an earlier record said.
    if (!isDescribed) TakeBuilding(*this, OrEmpty<INFO_GAMEOBJECT_DESC_GUILD_BUILDING_BASE>(nullptr));
}

}  // namespace game
