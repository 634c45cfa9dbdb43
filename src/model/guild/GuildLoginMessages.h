// Tells the player which members have just come online, one after another, each for as long as it takes to read.
#pragma once
#include <deque>
#include <string>

#include "core/Ptr.h"

namespace game {

struct GuildLoginMessage {
    std::string Message;
    std::uint64_t UserImageID = 0;
    std::int32_t UserLV = 0, CommanderLV = 0;
    double keepAliveTimeSec = 0;
};

class GuildLoginMessages final {
public:
    static Ptr<GuildLoginMessages> New();
    static double CalcStringTime(std::string_view text);  // seconds

    void Push(GuildLoginMessage message);
    void Update();  // call in each frame

private:
    std::deque<GuildLoginMessage> m_waiting;
    double m_endTime = 0;  // of the message on screen
};

}  // namespace game
