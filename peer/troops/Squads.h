// The player's heroes, each with a squad, and the soldiers and machines that they lead or that wait in reserve. At
// first these are two heroes and 60 recruits.
//     if (auto* const hero = squads.HeroOf(id)) …
//     squads.Join(ObjID(EnumCategory::Soldier, 1, 20));
#pragma once
#include <cstdint>
#include <utility>
#include <vector>

#include "net/answer/GS_SQUAD.h"
#include "net/answer/INFO_SQUAD.h"
#include "net/proto/GS_BUILDING.h"
#include "net/proto/GS_SQUAD.h"
#include "net/proto/INFO_HERO.h"
#include "peer/heroes/Armoury.h"

namespace peer {

class Squads {
public:
    explicit Squads(std::int64_t userID);

    const std::vector<game::answer::INFO_SQUAD>& All() const { return m_squads; }
    std::vector<game::answer::INFO_SQUAD>& All() { return m_squads; }
    game::answer::INFO_HERO* HeroOf(const game::ObjID& id);  // null: the player has no such hero
    const game::answer::INFO_SQUAD& Welcome(int hero);       // adds a hero, with a squad of his own
    Armoury& Arms() { return m_armoury; }                    // what his heroes wear
    const std::vector<game::answer::INFO_UNIT>& Reserve() const { return m_reserve; }
    void Join(const game::ObjID& units);                                // Value1 says how many
    bool Dismiss(const game::proto::GS_BUILDING_FIRE_REQ& asked);       // false when there are fewer
    int CountOf(int kind) const;                                        // in the reserve
    std::vector<game::answer::INFO_UNIT> Promote(int kind, int count);  // to the next kind; returns both kinds' counts
    std::vector<game::ObjID> TakeDamaged() { return std::exchange(m_damaged, {}); }  // machines, damaged by defeats
    std::vector<game::ObjID> TakeWounded() { return std::exchange(m_wounded, {}); }
    void Heal(const game::ObjID& hero);
    bool Refill(const game::proto::INFO_HERO_HEAL& healed);  // a healed hero's squad; false: no units are left
    game::answer::GS_SQUAD_AUTO_ACK Lead(const game::proto::GS_SQUAD_AUTO_REQ& asked);
    game::answer::GS_SQUAD_REGISTER_ACK Lead(const game::proto::GS_SQUAD_REGISTER_REQ& asked);
    game::answer::GS_SQUAD_UNREGISTER_ACK Relieve(const game::proto::GS_SQUAD_UNREGISTER_REQ& asked);

    game::answer::GS_SQUAD_DEFENCE_ACK Defend(const game::proto::GS_SQUAD_DEFENCE_REQ& asked);  // which defend the base
    void Bury(const std::vector<game::answer::INFO_SQUAD>& fought, int narrowWins = 0);         // removes the fallen
    static bool IsWell(const game::answer::INFO_SQUAD& squad);  // true: its hero isn't wounded
    game::answer::INFO_SQUAD* SquadOf(const game::ObjID& id);   // null: there is none
    void Disband(game::answer::INFO_SQUAD& squad);              // its units return to the reserve
    void Wound(game::answer::INFO_SQUAD& beaten);

private:
    template <class Units>
    void Fill(game::answer::INFO_SQUAD& squad, const Units& units);  // from the reserve, as far as it goes
    bool MayChange(const game::answer::INFO_SQUAD& squad) const;
    const game::ObjID m_base;
    std::vector<game::answer::INFO_SQUAD> m_squads;
    Armoury m_armoury;
    std::vector<game::answer::INFO_UNIT> m_reserve;
    std::vector<game::ObjID> m_damaged, m_wounded;
};

}  // namespace peer
