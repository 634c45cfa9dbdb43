// Describes the two sides of a march for the client's windows, in the form that the march's state needs.
//     trip.march.Description = DescribeFights(map, trip, 0);
#pragma once
#include <cstdint>
#include <vector>

#include "core/EnumsFwd.h"
#include "net/answer/INFO_FIELD.h"

namespace peer {
class FieldMap;
struct Trip;

std::vector<std::uint8_t> DescribeFights(const FieldMap& map, const Trip& trip, int done);
std::vector<std::uint8_t> DescribeGathering(const FieldMap& map, const Trip& trip);
// For a battle that waits for the player to lead it, or that he leads.
std::vector<std::uint8_t> DescribeBattle(const FieldMap& map, const Trip& trip, game::EnumBattleEngageState engaged);
std::vector<std::uint8_t> DescribeRally(const FieldMap& map, const Trip& trip);  // the player's part in a joint attack
std::vector<std::uint8_t> DescribeRally(const FieldMap& map, const Trip& trip,
                                        const game::answer::INFO_FIELD_TASK_DESC_OBJECT_CLIENT& member);

}  // namespace peer
