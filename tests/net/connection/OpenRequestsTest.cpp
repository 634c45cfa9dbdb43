/*
 * Follows requests from sending to their answer or their expiry. Each gets a number that stays
 * valid for asking about it, and 0 stands for no request.
 */
#include <gtest/gtest.h>

#include "net/connection/OpenRequests.h"

namespace game {
namespace {
using enum ePACKET_ID;

TEST(OpenRequests, EndInTheOrderInWhichTheyWereSent) {
    OpenRequests requests;
    requests.Add(GS_GACHA_PLAY_REQ);
    const int first = requests.Latest(GS_GACHA_PLAY_ACK);
    requests.Add(GS_GACHA_PLAY_REQ);
    const int second = requests.Latest(GS_GACHA_PLAY_ACK);
    // Both requests share one answer type, so the answer ends the older one and the newer keeps
    // waiting.
    requests.End(GS_GACHA_PLAY_ACK);
    EXPECT_EQ(requests.Answered(), first);
    EXPECT_FALSE(requests.Waits(first));
    EXPECT_TRUE(requests.Waits(second));
    requests.EndDelivery();
    requests.End(GS_USER_PING_ACK);
    EXPECT_EQ(requests.Answered(), 0) << "nobody has asked for that";
    requests.End(GS_GACHA_PLAY_ACK);
    EXPECT_EQ(requests.Answered(), second);
    EXPECT_EQ(requests.Latest(GS_GACHA_PLAY_ACK), 0);
}

TEST(OpenRequests, OutliveAnySilenceOfALivingConnection) {
    OpenRequests requests;
    requests.Add(GS_SERVER_INVASION_MOVE_REQ);
    const int request = requests.Latest(GS_SERVER_INVASION_MOVE_NFY);  // its only answer
    requests.PassTime(33);
    EXPECT_TRUE(requests.Waits(request));
    // The time adds up: after 33 seconds the request still waits, after 41 it has been given up.
    requests.PassTime(8);
    EXPECT_FALSE(requests.Waits(request));
}

}  // namespace
}  // namespace game
