// A live event as windows list and show it, whoever keeps it: a schedule of the server or of the player, an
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
    std::int32_t group = 0;      // in the list, a row of CATEGORY_EVENT
    std::uint16_t priority = 0;  // in its group; the lowest comes first

    // How it presents itself. Texts are keys, or what the server has written itself. A picture is a sprite or, where it
    // has an address, comes from the web.
    enum class TabLook { PictureLeft, PictureRight, Square } tabLook{};
    std::string tabType = {}, tabTitle = {}, tabSprite = {}, tabAddress = {};
    std::string type = {}, title = {}, sprite = {}, address = {};
    std::vector<std::string> lines = {}, lineSprites = {};
    std::string noticeTitle = {}, notice = {};
    ObjID target = {};  // where its button leads, a mission's condition

    // What there is to do and to get.
    ObjID run = {};  // by which the server knows it
    EnumEventCategory category{};
    std::int64_t endTime = 0;  // seconds since 1970
    std::vector<ObjID> missions = {};
    ObjID finalReward = {};  // for all of them; empty for none
    bool isFinalRewardTaken = false;
    EnumResourcePoint points{};  // that it counts

    // What waits for the player.
    ObjID newMark = {};
    int rewards = 0;
    bool isComplete = false;

    bool operator==(const LiveEvent&) const = default;
};

std::vector<LiveEvent> ListOfEventWindow();  // group after group
std::vector<LiveEvent> ListOfEventPopup();   // passes, roulettes, collections and exchanges
const LiveEvent* FindEvent(const std::vector<LiveEvent>& events, const ObjID& id);  // else of another run, or null

}  // namespace game
