/*
 * Works out what missiles do to an attacking squad and writes the mails about it. FireAt changes
 * the squad and returns one entry for each missile, hit or not. LettersOf later reads those
 * entries alone, so damage and fallen soldiers have to be stored in them. Chance plays no part:
 * the same squad, missiles and earlier count give the same result.
 */
#include "peer/field/Missiles.h"

#include <algorithm>
#include <map>

#include "peer/SampleRows.h"

namespace peer {

using namespace game;

static const SampleRow* RowOf(std::int64_t missile) {
    return SampleRowOf("COMMON_MISSILE_PRODUCT_INFO", "[TABLE]", {{"KIND", missile}});
}
static bool Hits(const SampleRow& missile, int number) {  // the first hits, then as many as the row says
    // Since 37 and 100 share no factor, 100 shots in a row give each remainder once. With a value
    // of 6'000 the limit is 60: shots 0 and 1 give 0 and 37 and hit, shot 2 gives 74 and misses,
    // shot 3 gives 11 and hits.
    return number * 37 % 100 < missile.Value("Properties", "Accuracy.510") / 100;
}
std::vector<answer::INFO_MISSILE_ATTACK> FireAt(answer::INFO_SQUAD& squad, const std::vector<ObjID>& missiles,
                                                int before) {
    constexpr std::int64_t kHarmOfSoldier = 1'000;  // harm that costs one soldier, who has a power of 10
    std::vector<answer::INFO_MISSILE_ATTACK> shots;
    for (const ObjID& missile : missiles) {
        const auto kind = static_cast<std::int64_t>(missile.KIND());
        // The squad needs at least one hero. The entry is made before the hit is known, so that a
        // miss is listed too.
        auto& shot = shots.emplace_back(answer::INFO_MISSILE_ATTACK{
            .KIND = kind, .DamagedHeroContentID = static_cast<std::int64_t>(squad.Heroes[0].HeroID.ContentID())});
        const auto row = RowOf(kind);
        // Searched anew for each missile, so once one group of soldiers is used up, the next
        // missile strikes the next group.
        const auto soldiers = std::ranges::find_if(squad.Units, [](const auto& unit) {
            return unit.Count > 0 && ObjID(unit.ContentID).Category() == EnumCategory::Soldier;
        });
        // The order matters: a missile without a row or without soldiers to strike doesn't use up
        // a number in the series of hits.
        if (!row || soldiers == squad.Units.end() || !Hits(*row, before++)) continue;
        const std::int64_t harm = row->Value("Properties", "Harm.510");
        // Harm of 25'000 costs 25 soldiers, but only 10 if the group has just 10 left. The damage
        // shown is 250 either way.
        const int fallen = std::min(static_cast<int>(harm / kHarmOfSoldier), int{soldiers->Count});
        soldiers->Count = soldiers->Count - fallen;
        shot.Damage = harm / 100;
        shot.DamagedUnits = {ObjID(soldiers->ContentID).ModValue1(static_cast<std::uint64_t>(fallen))};
    }
    return shots;
}
std::vector<Letter> LettersOf(const std::vector<answer::INFO_MISSILE_ATTACK>& shots, std::string_view enemy,
                              bool isAtHim, int before) {
    struct Salvo {
        int fired = 0, hits = 0;
        std::uint64_t fallen = 0;
    };
    // Being sorted by kind, the map also fixes the order in which the letters are numbered.
    std::map<std::int64_t, Salvo> salvos;  // by the missile's kind
    for (const auto& shot : shots) {
        Salvo& salvo = salvos[shot.KIND];
        ++salvo.fired;
        salvo.hits += shot.Damage > 0;
        // FireAt stored the number of fallen soldiers as the first value of the unit's ID.
        for (const auto& units : shot.DamagedUnits) salvo.fallen += ObjID(units).Value1();
    }
    std::vector<Letter> letters;
    for (const auto& [kind, salvo] : salvos) {
        const auto row = RowOf(kind);
        const bool hasHit = salvo.hits > 0;
        // If four letters were numbered before, two kinds of missile get the numbers 5 and 6. A
        // kind without a row still gets its letter, with an empty subtitle.
        letters.push_back({.category = EnumMailCategory::Notice,
                           .type = EnumMail::Notice,
                           .title = isAtHim ? (hasHit ? "MAIL_SHOT_AT_HIT" : "MAIL_SHOT_AT_MISSED")
                                            : (hasHit ? "MAIL_MISSILES_HIT" : "MAIL_MISSILES_MISSED"),
                           .subtitle = row ? row->cells.at("Name") : "",
                           .contents = isAtHim ? "MAIL_SHOT_AT_TEXT" : "MAIL_MISSILES_TEXT",
                           .names = {std::string(enemy), std::to_string(salvo.fired), std::to_string(salvo.hits),
                                     std::to_string(salvo.fallen)},
                           .series = Series::Missile,
                           .number = ++before,
                           .staysLong = true});
    }
    return letters;
}

}  // namespace peer
