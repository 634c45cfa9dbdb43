// The chat rooms that the player has pinned to the top of his list, in their order. Every change is saved.
#pragma once
#include <cstdint>
#include <vector>

namespace game::PinnedChatroom {

inline constexpr std::size_t N_MAX_PINNED_ROOM_COUNT = 3;

void Load();    // of the player who has logged in
void Forget();  // at a reboot, since another player may log in
const std::vector<std::int64_t>& Get();
bool Has(std::int64_t roomID);
bool Add(std::int64_t roomID);  // false: no more rooms can be pinned
void Remove(std::int64_t roomID);
void Adjust();  // forgets rooms that are gone

}  // namespace game::PinnedChatroom
