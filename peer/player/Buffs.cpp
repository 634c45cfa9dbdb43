/*
 * Collects the kinds of buffs that a player's buildings and research bring, then adds up those
 * that fit a question. The constructor and Add fill m_kinds; Of and InReport both go through Sum,
 * which looks the kinds up in the table of passive buffs. A kind that was added twice counts
 * twice. The tables are read once, at first use, and shared by all objects.
 */
#include "peer/player/Buffs.h"

#include <map>
#include <string_view>
#include <utility>

#include "data/loading/Parser.h"
#include "peer/SampleRows.h"

namespace peer {

using namespace game;

using Skills = std::map<std::pair<std::int64_t, std::int64_t>, std::vector<ObjID>>;  // by kind and level
// `level` is the name of the column, since the tables differ in it. If two rows have the same kind
// and level, the later one replaces the earlier.
static Skills SkillsOf(std::string_view table, std::string_view level) {
    Skills skills;
    for (const SampleRow& row : SampleRows(table, "[TABLE]")) {
        skills[{row.Number("KIND"), row.Number(level)}] = row.Things("Skills");
    }
    return skills;
}

struct Buff {
    std::uint64_t target = 0;
    BuffProperties properties;
};
static std::map<std::int64_t, Buff> PassiveBuffs() {
    std::map<std::int64_t, Buff> buffs;
    for (const SampleRow& row : SampleRows("COMMON_BUFF_INFO", "[TABLE]")) {
        const auto targets = row.Things("BuffTarget");
        const std::string& type = row.cells.at("Type");
        // Other types stay out of the map, so Sum passes over them even if their kind was added.
        // Only the first target of a row counts.
        if ((type != "Passive" && type != "GuildPassive") || targets.empty()) continue;
        Buff& buff = buffs[row.Number("KIND")];
        buff.target = targets[0].ContentID();
        Parser::GetColumn(row.cells.at("Properties"), buff.properties);
    }
    return buffs;
}

Buffs::Buffs(const std::vector<answer::INFO_BUILDING>& buildings, const std::vector<answer::INFO_LAB>& research,
             const std::vector<answer::INFO_LAB>& ofGuild) {
    static const Skills ofBuildings = SkillsOf("COMMON_BUILDING_INFO", "Level"),
                        ofResearch = SkillsOf("COMMON_LAB_INFO", "LV"),
                        ofGuilds = SkillsOf("COMMON_GUILD_RESEARCH_INFO", "LV");
    const auto add = [&](const Skills& skills, std::int64_t kind, std::int64_t level) {
        // Only the row of the exact level counts: a building at level 5 brings the skills of row
        // 5, not those of rows 1 to 4 as well. A level without a row brings nothing.
        const auto row = skills.find({kind, level});
        if (row == skills.end()) return;
        for (const ObjID& buff : row->second) m_kinds.push_back(static_cast<std::int64_t>(buff.KIND()));
    };
    for (const auto& each : buildings) add(ofBuildings, static_cast<std::int64_t>(each.BuildingID.KIND()), each.LV);
    for (const auto& each : research) add(ofResearch, each.KIND, each.LV);
    for (const auto& each : ofGuild) add(ofGuilds, each.KIND, each.LV);
}

BuffValue Buffs::Sum(std::uint64_t target, std::uint64_t effect) const {
    static const std::map<std::int64_t, Buff> buffs = PassiveBuffs();
    BuffValue sum;
    for (const std::int64_t kind : m_kinds) {
        const auto buff = buffs.find(kind);
        if (buff == buffs.end() || buff->second.target != target) continue;
        for (const ObjID& property : buff->second.properties.GetValues(effect)) sum += property;
    }
    return sum;
}
double Buffs::Of(std::int64_t number, std::uint64_t target, EnumBuffCategory what, EnumCategory thing) const {
    // `what` and `thing` together form the key of the effect, so both must match the property in
    // the table.
    return Sum(target, ObjID::MakeContentID(what, thing)).Buff(static_cast<double>(number));
}
std::vector<ObjID> Buffs::InReport(const std::set<EnumCategory>& troops) const {
    std::vector<ObjID> reported;
    for (const SampleRow& row : SampleRows("COMMON_BUFF_REPORT_INFO", "[TABLE]")) {
        ObjID effect;
        const auto targets = row.Things("BuffTarget");
        // Rows without a target, or with an effect that can't be parsed, are left out.
        if (targets.empty() || !Parser::GetColumn(row.cells.at("BuffContentID"), effect, "EnumBuffCategory")) continue;
        if (!troops.contains(static_cast<EnumCategory>(targets[0].KIND()))) continue;
        // Only the multiplying part is reported. Buffs that merely add a fixed amount, or whose
        // rates cancel out to 0, don't appear.
        const std::int64_t rate = Sum(targets[0].ContentID(), effect.ContentID()).MUL;
        if (rate == 0) continue;
        // The KIND is that of the report's row, not of a single buff, as the rate may be the sum
        // of several.
        reported.push_back(ObjID(EnumCategory::Buff, row.Number("KIND"), EnumBuffOperator::MUL, rate));
    }
    return reported;
}

}  // namespace peer
