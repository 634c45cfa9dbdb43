/*
 * Keeps count of the radar's free searches and stores the player's bookmarks. TakeSearch first
 * lets GoOn credit the searches that have come back by now, then takes one; both work from
 * m_since, the start of the current waiting period. Bookmarks live in m_places and are found again
 * by the ID that Keep gave them.
 */
#include "peer/field/Survey.h"

#include <algorithm>

#include "core/Enums.h"
#include "core/text/ByteText.h"
#include "net/proto/INFO_OBJID.h"

namespace peer {

using namespace game;

answer::INFO_BUILDING Survey::Radar() {
    return {.BuildingID = ObjID(EnumCategory::Building, eBuildingKind::RADARBASE, eBuildingKind::RADARBASE),
            .LV = 1,
            .Status = static_cast<std::int8_t>(eBuildingStatus::Enable)};
}
answer::INFO_ASSET Survey::Searches() const {
    return {.KIND = static_cast<std::int64_t>(EnumResourcePoint::CommanderSearchPoint),
            .Value = m_searches,
            .CurrEndTime = m_since};
}
bool Survey::TakeSearch(std::int64_t now) {
    GoOn(now);
    if (m_searches == 0) return false;
    // Waiting starts when the stock stops being full. A second search taken 100 seconds later
    // leaves m_since alone, so the first is back after 300 seconds and the second after 600.
    if (m_searches-- == kSearches) m_since = now;
    return true;
}
bool Survey::GoOn(std::int64_t now) {
    constexpr std::int64_t kPeriod = 300;  // seconds, as in the table
    const int before = m_searches;
    // Adding whole periods keeps the remainder: with 1 search left, 400 seconds give 2, and the
    // next comes 200 seconds later.
    for (; m_searches < kSearches && now >= m_since + kPeriod; m_since += kPeriod) ++m_searches;
    return m_searches > before;
}

answer::GS_USER_BOOKMARK_CREATE_ACK Survey::Keep(const proto::GS_USER_BOOKMARK_CREATE_REQ& asked) {
    // The counter doesn't go down when a bookmark is deleted, so IDs aren't used twice.
    m_places.push_back({.GameObjID = ObjID(EnumCategory::Bookmark, 0, ++m_kept),
                        .Kind = asked.Kind(),
                        .Name = Util::GetString(asked.Name()),
                        .PosX = asked.PosX(),
                        .PosY = asked.PosY(),
                        .TargetObjID = ObjID(asked.TargetObjID())});
    return {.BookmarkInfos = {m_places.back()}};
}
answer::GS_USER_BOOKMARK_MODIFY_ACK Survey::Rename(const proto::GS_USER_BOOKMARK_MODIFY_REQ& asked) {
    const auto place = std::ranges::find(m_places, ObjID(asked.BookmarkID()), &answer::INFO_BOOKMARK::GameObjID);
    if (place == m_places.end()) return {};
    place->Name = Util::GetString(asked.Name());
    return {.BookmarkInfos = {*place}};
}
answer::GS_USER_BOOKMARK_DELETE_ACK Survey::Forget(const proto::GS_USER_BOOKMARK_DELETE_REQ& asked) {
    answer::GS_USER_BOOKMARK_DELETE_ACK gone;
    for (const ObjID id : asked.BookmarkGameObjIDs()) {
        // Unknown IDs are left out of the answer.
        if (std::erase_if(m_places, [&](const auto& place) { return place.GameObjID == id; }) > 0) {
            gone.BookmarkGameObjIDs.push_back(id);
        }
    }
    return gone;
}

}  // namespace peer
