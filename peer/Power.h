// How strong a player is: what assets/tables count for each thing that he has.
//     const Power power({.buildings = Buildings(), .units = m_field->Reserve(), …});
//     power.Of(EnumResourcePoint::BattlePowerHero)
#pragma once
#include <cstdint>
#include <map>
#include <vector>

#include "core/Enums.h"
#include "net/answer/INFO_ASSET.h"
#include "net/answer/INFO_BUILDING.h"
#include "net/answer/INFO_EQUIPMENT.h"
#include "net/answer/INFO_LAB.h"
#include "net/answer/INFO_SQUAD.h"
#include "net/answer/INFO_UNIT.h"

namespace peer {

struct Strength {
    int commanderLevel = 1;
    std::vector<game::answer::INFO_BUILDING> buildings;
    std::vector<game::answer::INFO_LAB> lab;
    std::vector<game::answer::INFO_SQUAD> squads;  // with a hero each
    std::vector<game::answer::INFO_UNIT> reserve;
    std::vector<game::answer::INFO_EQUIPMENT_SLOT> worn;
};

class Power {
public:
    Power() = default;  // none at all
    explicit Power(const Strength& strength);
    std::int64_t Of(game::EnumResourcePoint part) const;
    std::int64_t All() const;
    std::vector<game::answer::INFO_ASSET> Assets() const;  // as the client adds them up
    bool operator==(const Power&) const = default;

private:
    std::map<game::EnumResourcePoint, std::int64_t> m_parts;
};

}  // namespace peer
