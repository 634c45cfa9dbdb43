/*
 * Fires missiles at a squad in turn and returns one shot for each, hit or miss. A hit takes
 * soldiers from the squad that was passed in, so the next missile meets what is left. Instead of
 * chance, a fixed sequence decides on hits, and it goes on from the number in before.
 */
#include "Missiles.h"

#include <algorithm>

#include "SampleRows.h"

namespace peer {

using namespace game;

// 37 and 100 share no factor, so 100 numbers in a row give each remainder once. With an accuracy
// of 9'000, number 2 hits (74 < 90) and number 8 misses (96).
static bool Hits(const SampleRow& missile, int number) {  // the first does, and then as often as it should
    return number * 37 % 100 < missile.Value("Properties", "Accuracy.510") / 100;
}
std::vector<answer::INFO_MISSILE_ATTACK> FireAt(answer::INFO_SQUAD& squad, const std::vector<ObjID>& missiles,
                                                int before) {
    constexpr std::int64_t kHarmOfSoldier = 1'000;  // that a soldier's power of 10 stands for
    std::vector<answer::INFO_MISSILE_ATTACK> shots;
    for (const ObjID& missile : missiles) {
        const auto kind = static_cast<std::int64_t>(missile.KIND());
        auto& shot = shots.emplace_back(answer::INFO_MISSILE_ATTACK{
            .KIND = kind, .DamagedHeroContentID = static_cast<std::int64_t>(squad.Heroes[0].HeroID.ContentID())});
        const auto row = SampleRowOf("COMMON_MISSILE_PRODUCT_INFO", "[TABLE]", {{"KIND", kind}});
        const auto soldiers = std::ranges::find_if(squad.Units, [](const auto& unit) {
            return unit.Count > 0 && ObjID(unit.ContentID).Category() == EnumCategory::Soldier;
        });
        // A missile without a row or a target uses up no number of the sequence.
        if (!row || soldiers == squad.Units.end() || !Hits(*row, before++)) continue;
        const std::int64_t harm = row->Value("Properties", "Harm.510");
        // A harm of 25'000 fells 25 soldiers, or as many as the unit still has.
        const int fallen = std::min(static_cast<int>(harm / kHarmOfSoldier), int{soldiers->Count});
        soldiers->Count = soldiers->Count - fallen;
        shot.Damage = harm / 100;
        shot.DamagedUnits = {ObjID(soldiers->ContentID).ModValue1(static_cast<std::uint64_t>(fallen))};
    }
    return shots;
}

}  // namespace peer
