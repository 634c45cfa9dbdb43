// The rooms that the player keeps at the top of his list, in that order. What changes them saves them.
#pragma once
#include <cstdint>
#include <vector>

namespace game::PinnedChatroom {

inline constexpr std::size_t N_MAX_PINNED_ROOM_COUNT = 3;

void Load();  // of the player who has logged in
const std::vector<std::int64_t>& Get();
bool Has(std::int64_t roomID);
bool Add(std::int64_t roomID);  // false when there are as many as may be
void Remove(std::int64_t roomID);
void Adjust();  // forgets rooms that are gone

}  // namespace game::PinnedChatroom
