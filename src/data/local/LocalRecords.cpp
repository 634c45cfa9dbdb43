// The parts of LocalData that are more than single values.
#include <algorithm>

#include "core/containers/HashMap.h"
#include "data/local/CacheValue.inl"
#include "data/local/LocalData.h"

namespace game {

// Both fields count in the comparison, so a log already sent for version 1 is still new for
// version 2.
struct BeginningLog {
    std::int64_t Key = 0;  // the reason for sending the log
    int Value = 0;         // version
    bool operator==(const BeginningLog&) const = default;
    JSON_RECORD(Key, Value)
};

// These four records have user scope: each player has separate ones, and they are empty until
// something is recorded.
static CacheValue<std::vector<std::int64_t>> s_missions(LocalScope::User, "missionCutSceneRecord", {});
static CacheValue<std::vector<BeginningLog>> s_beginningLogs(LocalScope::User, "BeginningLog", {});
static CacheValue<HashMap<int, bool>> s_eventTabs(LocalScope::User, "EventWindowTabData", {});
static CacheValue<HashMap<int, std::string>> s_chatRooms(LocalScope::User, "ChatRoomTitle", {});

template <class T>
static bool Contains(const CacheValue<std::vector<T>>& record, const T& item) {
    // Relies on `Value()` giving a reference to the same vector both times, since iterators of two
    // copies can't be compared.
    return std::ranges::find(record.Value(), item) != record.Value().end();
}
// Works on a copy and assigns it whole, because the assignment is what stores the record. An item
// that is already there causes no write, so each is kept once, in the order of its first
// appearance.
template <class T>
static void Add(CacheValue<std::vector<T>>& record, const T& item) {
    if (Contains(record, item)) return;
    std::vector<T> items = record;
    items.push_back(item);
    record = items;
}

void LocalData::RecordMissionKIND(std::int64_t missionKIND) {
    Add(s_missions, missionKIND);
}
bool LocalData::IsContainCutScene(std::int64_t missionKIND) {
    return Contains(s_missions, missionKIND);
}
void LocalData::AddBeginningLog(std::int64_t reasonID, int version) {
    // The braces make a `BeginningLog`. Reason 7 with versions 1 and 2 gives two entries.
    Add(s_beginningLogs, {reasonID, version});
}
bool LocalData::IsContainLog(std::int64_t reasonID, int version) {
    return Contains(s_beginningLogs, {reasonID, version});
}

void LocalData::SetEventWindowOpenTabCategory(int tabCategory, bool isOpen) {
    HashMap<int, bool> tabs = s_eventTabs;
    // Replaces an earlier choice for the same tab, so the map holds one entry per tab.
    tabs.insert_or_assign(tabCategory, isOpen);
    s_eventTabs = tabs;
}
bool LocalData::GetEventWindowOpenTabCategory(int tabCategory) {
    const auto found = s_eventTabs.Value().find(tabCategory);
    // With only tab 3 stored as false, tab 3 is closed and tab 4, which has no entry, is open.
    return found == s_eventTabs.Value().end() || found->second;
}
void LocalData::SetChatRoomName(int roomID, std::string_view name) {
    HashMap<int, std::string> rooms = s_chatRooms;
    rooms.insert_or_assign(roomID, std::string(name));
    s_chatRooms = rooms;
}
std::string LocalData::GetChatRoomName(int roomID) {
    const auto found = s_chatRooms.Value().find(roomID);
    // An unknown room and a room with an empty name give the same result.
    return found == s_chatRooms.Value().end() ? "" : found->second;
}
void LocalData::DeleteChatRoomName(int roomID) {
    HashMap<int, std::string> rooms = s_chatRooms;
    // Writes only if the room was known.
    if (rooms.erase(roomID) > 0) s_chatRooms = rooms;
}

void LocalData::SetAdInfo(int command, int type, std::int64_t kind, std::int64_t ownerContentID,
                          std::int64_t timeTask) {
    AdType = type;
    AdKind = kind;
    AdOwnerContentID = ownerContentID;
    // The time task is kept under this other name, so look for it here when the reward is handled.
    AdSubContentID = timeTask;
    AdCommand = command;  // last, since a command other than 0 means that a request waits for its answer
}
void LocalData::InitAdInfo() {
    // Command 0 ends the wait; the other values go back to 0 with it.
    SetAdInfo(0, 0, 0, 0, 0);
}

bool LocalData::IsLinked() {
    // One linked service is enough. This reads the stored flags and asks no service itself.
    return UseFacebookLogin || UseGoogleLogin || UseAppleLogin || UseEmailLogin;
}

}  // namespace game
