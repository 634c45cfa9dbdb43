/*
 * Collects what happened to the player's squads and turns it into contents for the client. Hunts,
 * harvests and missile strikes lie in separate maps, and most changes return All(), the whole list
 * and not just the changed entry. Reading a report blanks its entries, while m_beaten and m_met
 * stay, so progress outlives the reports. Monsters are filed under ObjID(ContentID()), which joins
 * the fights with one kind.
 */
#include "peer/field/Reports.h"

#include <algorithm>

#include "core/Enums.h"
#include "net/messages/Request.h"
#include "peer/mail/FieldReports.h"
#include "peer/player/Power.h"
#include "peer/troops/Barrack.h"

namespace peer {

using namespace game;

// Adds to what is there already, or the report would grow with each fight until the player reads it.
static void AddTo(std::vector<ObjID>& all, const ObjID& things) {
    // Two ids are the same thing if they differ in Value1 alone, which holds the amount: 100 in
    // the report and 50 more become one entry of 150.
    const auto same =
        std::ranges::find_if(all, [&](const ObjID& each) { return each.ModValue1(0) == things.ModValue1(0); });
    if (same == all.end()) {
        all.push_back(things);
    } else {
        *same = same->ModValue1(same->Value1() + things.Value1());
    }
}
Reports::Contents Reports::Add(const ObjID& monster, const std::vector<ObjID>& spoils, int fights, std::int64_t now) {
    auto& hunt = m_hunts[ObjID(monster.ContentID())];
    hunt.WinCount = hunt.WinCount + fights;
    hunt.WinEndTime = now;
    Bring(monster, spoils);
    m_beaten.insert(ObjID(monster.ContentID()));
    return All();
}
// Unlike Add, this counts no victory and doesn't mark the monster as beaten. Empty spoils create
// no entry.
void Reports::Bring(const ObjID& monster, const std::vector<ObjID>& spoils) {
    for (const ObjID& thing : spoils) AddTo(m_hunts[ObjID(monster.ContentID())].AccRewards, thing);
}
// A defeat leaves m_beaten alone, so a kind beaten earlier keeps its stars and still opens
// stronger monsters.
Reports::Contents Reports::Lose(const answer::INFO_FIELD_TASK& march, std::int64_t now) {
    auto& hunt = m_hunts[ObjID(march.DefenderID.ContentID())];
    hunt.LoseCount = hunt.LoseCount + 1;
    hunt.LoseEndTime = now;
    CountFallen(march);
    return All();
}
void Reports::CountFallen(const answer::INFO_FIELD_TASK& march, int narrowWins) {
    auto& hunt = m_hunts[ObjID(march.DefenderID.ContentID())];
    for (const auto& squad : march.AttackerSquads) {
        for (const auto& unit : squad.Units) {
            const ObjID id(unit.ContentID);
            // Machines that get repaired aren't dead, so they are left out of the losses.
            if (!Barrack::IsRepaired(id))
                AddTo(hunt.UnitDead, id.ModValue1(static_cast<std::uint64_t>(Fallen(unit.Count, narrowWins))));
        }
    }
}
// Every required kind must have been beaten: if two are required and one is beaten, the answer is
// no. A target without a row, or with no requirements, may be fought at once.
bool Reports::MayFight(const ObjID& target) const {
    const auto row = MonsterRow(target);
    return !row || std::ranges::all_of(row->Things("Requirements"), [this](const ObjID& weaker) {
        return m_beaten.contains(ObjID(weaker.ContentID()));
    });
}
bool Reports::TakeFirst(const ObjID& monster) {
    // The category is checked first, so other targets return false and are not remembered.
    return monster.Category() == EnumCategory::Monster && m_met.insert(ObjID(monster.ContentID())).second;
}
Reports::Contents Reports::Forget() {
    // Entries are blanked, not erased, so All() still lists these kinds, now with empty reports.
    for (auto& [monster, hunt] : m_hunts) hunt = {};
    return All();
}
Reports::Contents Reports::Gather(const answer::INFO_GAMEOBJECT& field, std::int64_t food, std::int64_t now) {
    auto& gathered = m_gathered[ObjID(field.GameObjID.ContentID())];
    // The new value is built in full before it is assigned, so Collected still reads the old sum:
    // 300 and 200 more give 500. Place and time are those of the latest harvest.
    gathered = {.ResourceType = static_cast<int>(EnumResourcePoint::Food),
                .Name = "RESOURCE_PLACE_FARM",
                .Level = 1,
                .Time = now,
                .Collected = gathered.Collected + food,
                .posX = field.Pos_X,
                .posY = field.Pos_Y};
    return All();
}
Reports::Contents Reports::Strike(const answer::INFO_MISSILE_REPORT_DESC& strike, bool isAtHim) {
    m_strikes[ObjID(EnumCategory::Missile, isAtHim ? 2 : 1)] = strike;
    return All();
}
Reports::Contents Reports::Forget(EnumCategory category) {
    if (category == EnumCategory::Missile) {
        for (auto& [side, strike] : m_strikes) strike = {};
    } else {
        // Any category other than Missile ends up here and clears the harvests.
        for (auto& [field, gathered] : m_gathered) gathered = {};
    }
    return All();
}
Reports::Contents Reports::All() const {
    Contents all;
    for (const auto& [field, gathered] : m_gathered) {
        all.push_back({.ContentID = static_cast<std::int64_t>(field.ContentID()), .Description = ToBytes(gathered)});
    }
    for (const auto& [side, strike] : m_strikes) {
        all.push_back({.ContentID = static_cast<std::int64_t>(side.ContentID()), .Description = ToBytes(strike)});
    }
    for (const auto& [monster, hunt] : m_hunts) all.push_back(*Of(monster));
    return all;
}
std::optional<answer::INFO_FIRST_CONTENT> Reports::Of(const ObjID& monster) const {
    const ObjID kind(monster.ContentID());
    const auto hunt = m_hunts.find(kind);
    if (hunt == m_hunts.end()) return std::nullopt;
    // A kind that has only been lost to has an entry but grade 0.
    return answer::INFO_FIRST_CONTENT{.ContentID = static_cast<std::int64_t>(kind.ContentID()),
                                      .Grade = m_beaten.contains(kind) ? kGrade : 0,
                                      .Description = ToBytes(hunt->second)};
}

}  // namespace peer
