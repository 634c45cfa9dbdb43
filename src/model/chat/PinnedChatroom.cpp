/*
 * Keeps the pinned room IDs in one list in memory and mirrors it as text in LocalData. Load must
 * come before the first change, because saving overwrites the stored text with the current list.
 * Forget clears the memory but leaves the stored text for the next Load.
 */
#include "model/chat/PinnedChatroom.h"

#include <algorithm>
#include <string>

#include "core/text/Number.h"
#include "core/text/Text.h"
#include "data/local/LocalData.h"
#include "model/chat/ChatManager.h"
#include "model/chat/ChatRoomContainer.h"

namespace game {

static std::vector<std::int64_t> s_pinned;

static void Save() {
    std::string ids;
    for (const std::int64_t roomID : s_pinned) ids += std::to_string(roomID) + ",";
    LocalData::PinnedChatRoom = ids;
}

void PinnedChatroom::Load() {
    s_pinned.clear();
    const std::string ids = LocalData::PinnedChatRoom;
    for (const std::string_view id : Split(ids, ',')) {
        // Save puts a comma after each ID, so 7 and 12 become "7,12,". A piece that is no number
        // counts as 0 and is skipped.
        const auto roomID = ParseNumber<std::int64_t>(id).value_or(0);
        if (roomID != 0) s_pinned.push_back(roomID);
    }
}
void PinnedChatroom::Forget() {
    s_pinned.clear();
}
const std::vector<std::int64_t>& PinnedChatroom::Get() {
    return s_pinned;
}
bool PinnedChatroom::Has(std::int64_t roomID) {
    return std::ranges::find(s_pinned, roomID) != s_pinned.end();
}
bool PinnedChatroom::Add(std::int64_t roomID) {
    // This test precedes the limit, so pinning a pinned room again succeeds even with a full list.
    if (Has(roomID)) return true;
    if (s_pinned.size() >= N_MAX_PINNED_ROOM_COUNT) return false;
    s_pinned.push_back(roomID);
    Save();
    return true;
}
void PinnedChatroom::Remove(std::int64_t roomID) {
    if (std::erase(s_pinned, roomID) > 0) Save();
}
void PinnedChatroom::Adjust() {
    // Call this after the rooms have been loaded: with an empty room container, each pin would
    // count as gone and the emptied list would be saved.
    const auto isGone = [](std::int64_t roomID) { return !ChatManager::ChatRoomContainer().GetRoom(roomID); };
    if (std::erase_if(s_pinned, isGone) > 0) Save();
}

}  // namespace game
