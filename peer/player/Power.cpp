#include "peer/player/Power.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "peer/SampleRows.h"
#include "peer/heroes/Armoury.h"
#include "peer/heroes/HeroCamp.h"
#include "peer/troops/Barrack.h"

namespace peer {

using namespace game;
using enum EnumResourcePoint;

using Rows = std::map<std::pair<std::int64_t, std::int64_t>, std::int64_t>;  // by kind and level
static Rows RowsOf(std::string_view table, std::string_view level) {
    Rows rows;
    for (const SampleRow& row : SampleRows(table, "[TABLE]")) {
        rows[{row.Number("KIND"), level.empty() ? 0 : row.Number(level)}] = row.Number("BattlePower");
    }
    return rows;
}
static std::int64_t In(const Rows& rows, std::uint64_t kind, std::int64_t level = 0) {
    const auto row = rows.find({static_cast<std::int64_t>(kind), level});
    return row == rows.end() ? 0 : row->second;
}

Power::Power(const Strength& strength) {
    static const Rows buildings = RowsOf("COMMON_BUILDING_INFO", "Level"), lab = RowsOf("COMMON_LAB_INFO", "LV"),
                      heroes = RowsOf("COMMON_HERO_INFO", "LV"), equipment = RowsOf("COMMON_ITEM_EQUIP_INFO", "LV");
    static const std::map<EnumCategory, Rows> troops = [] {
        std::map<EnumCategory, Rows> all;
        for (const Factory& factory : kFactories) all[factory.units] = RowsOf(factory.table, "");
        return all;
    }();
    static const std::vector<SampleRow> levels = SampleRows("COMMON_COMMANDER_INFO", "[TABLE]");
    for (const SampleRow& row : levels) {
        if (row.Number("LV") == strength.commanderLevel) m_parts[BattlePowerCommander] = row.Number("BattlePower");
    }
    for (const auto& each : strength.buildings) {
        m_parts[BattlePowerBuilding] += In(buildings, each.BuildingID.KIND(), each.LV);
    }
    for (const auto& each : strength.lab) {
        m_parts[BattlePowerLab] += In(lab, static_cast<std::uint64_t>(std::int32_t{each.KIND}), each.LV);
    }
    const auto add = [&](const std::vector<answer::INFO_UNIT>& units) {
        for (const auto& unit : units) {
            const ObjID id(unit.ContentID);
            const auto rows = troops.find(id.Category());
            if (rows != troops.end()) m_parts[BattlePowerUnit] += In(rows->second, id.KIND()) * unit.Count;
        }
    };
    add(strength.reserve);
    for (const auto& squad : strength.squads) {
        add(squad.Units);
        for (const auto& hero : squad.Heroes) m_parts[BattlePowerHero] += In(heroes, hero.HeroID.KIND(), hero.LV);
    }
    for (const auto& each : strength.worn) {
        m_parts[BattlePowerEquipment] += In(equipment, each.ItemID.KIND(), each.LV);
    }
}
std::int64_t Power::Of(EnumResourcePoint part) const {
    const auto known = m_parts.find(part);
    return known == m_parts.end() ? 0 : known->second;
}
std::int64_t Power::All() const {
    std::int64_t all = 0;
    for (const auto& [part, value] : m_parts) all += value;
    return all;
}
std::vector<answer::INFO_ASSET> Power::Assets() const {
    std::vector<answer::INFO_ASSET> assets;
    for (const EnumResourcePoint part : {BattlePowerCommander, BattlePowerBuilding, BattlePowerHero, BattlePowerUnit,
                                         BattlePowerEquipment, BattlePowerLab}) {
        assets.push_back({.KIND = static_cast<std::int64_t>(part), .Value = Of(part)});
    }
    return assets;
}

double LostByWinner(std::int64_t power, std::int64_t theirs) {
    constexpr double kMost = 0.75;
    const auto [weak, strong] = std::minmax(power, theirs);
    const double part = static_cast<double>(weak) / static_cast<double>(std::max<std::int64_t>(strong, 1));
    return std::min(1 - std::sqrt(1 - part * part), kMost);
}

std::int64_t TroopPower(const std::vector<answer::INFO_SQUAD>& squads) {
    return Power({.commanderLevel = 0, .squads = squads}).All();
}
std::int64_t SoldiersPower(const std::vector<answer::INFO_SQUAD>& squads, const Armoury& armoury) {
    double power = 0;
    for (const auto& squad : squads) {
        std::int64_t more = 0;  // sum of three bonuses, in parts of 10,000
        for (const auto& hero : squad.Heroes) {
            const auto row = HeroRow(hero.HeroID, hero.LV);
            more += armoury.HelpOf(hero);
            for (const char* const what : {"BaseDamage.0:MUL", "Defense.0:MUL", "MaxLife.0:MUL"})
                more += row ? row->Value("Properties", what) : 0;
        }
        const Power all({.commanderLevel = 0, .squads = {squad}});
        power += static_cast<double>(all.Of(BattlePowerUnit)) * (1 + static_cast<double>(more) / 30'000);
    }
    return static_cast<std::int64_t>(power);
}
double HelpFor(const std::vector<answer::INFO_SQUAD>& squads, const Help& help) {
    double plain = 0, helped = 0;
    for (const auto& squad : squads) {
        for (const auto& unit : squad.Units) {
            const auto power = static_cast<double>(Power({.commanderLevel = 0, .reserve = {unit}}).All());
            const auto more = help.find(ObjID(unit.ContentID).Category());
            plain += power;
            helped += power * (more == help.end() ? 1 : more->second);
        }
    }
    return plain > 0 ? helped / plain : 1;
}
std::int64_t PowerInFight(const std::vector<answer::INFO_SQUAD>& squads, const Help& help) {
    return static_cast<std::int64_t>(static_cast<double>(TroopPower(squads)) * HelpFor(squads, help));
}

}  // namespace peer
