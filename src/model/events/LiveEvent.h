// A live event as windows list and show it, wherever it comes from: a schedule of the server or of the player, an
// achievement, or an event that the server describes completely.
//     for (const LiveEvent& event : ListOfEventWindow()) …
#pragma once
#include <string>
#include <vector>

#include "core/EnumsFwd.h"
#include "core/ObjID.h"

namespace game {

struct LiveEvent {
    ObjID id = {};
    EnumEvent_UIType look{};     // which page shows it
    std::int32_t group = 0;      // its group in the list, a row of CATEGORY_EVENT
    std::uint16_t priority = 0;  // in its group; the lowest comes first

    // The event's look. Texts are text keys, or texts written by the server. A picture with an address comes from the
    // web; the others are sprites.
    enum class TabLook { PictureLeft, PictureRight, Square } tabLook{};
    std::string tabType = {}, tabTitle = {}, tabSprite = {}, tabAddress = {};
    std::string type = {}, title = {}, sprite = {}, address = {};
    std::vector<std::string> lines = {}, lineSprites = {};
    std::string noticeTitle = {}, notice = {};
    ObjID target = {};  // where the event's button leads, given as a mission's condition

    // What there is to do and to get.
    ObjID run = {};  // identifies the event for the server
    EnumEventCategory category{};
    std::int64_t endTime = 0;  // seconds since 1970
    std::vector<ObjID> missions = {};
    ObjID finalReward = {};  // for completing all missions; empty: none
    bool isFinalRewardTaken = false;
    EnumResourcePoint points{};  // the kind of points that the event counts

    // What waits for the player.
    ObjID newMark = {};
    int rewards = 0;
    bool isComplete = false;

    bool operator==(const LiveEvent&) const = default;
};

std::vector<LiveEvent> ListOfEventWindow();  // group after group
std::vector<LiveEvent> ListOfEventPopup();   // passes, roulettes, collections and exchanges
// If the list has only another run of the event, returns that one; null if it has none.
const LiveEvent* FindEvent(const std::vector<LiveEvent>& events, const ObjID& id);

}  // namespace game
