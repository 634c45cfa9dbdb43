/*
 * Checks how messages wait, are set aside when the connection is lost and go out again on demand.
 * A session that can be told to get stuck stands in for a slow network, and the fixture's server
 * gives it something to connect to.
 */
#include "net/SessionFixture.h"
#include "net/messages/Record.h"

namespace game {
namespace {

// A session whose server may not keep up.
struct SlowSession : TNetFB {
    SlowSession() : TNetFB([](std::int64_t, ePACKET_ID) {}) {}
    bool stuck = false;
    int sent = 0;

    // The frame starts with a header of 16 bytes, of which the protocol number fills the first
    // four and the rest stays zero.
    void Ask(std::uint32_t protocol, std::size_t size = 0) {
        auto message = PacketQueue::CreateMessage();
        std::vector<std::uint8_t> frame(16 + size);
        std::memcpy(frame.data(), &protocol, sizeof protocol);
        message->Push(frame);
        SendMessage(std::move(message));
    }
    bool SendQueue() override {
        if (stuck || !TNetFB::SendQueue()) return false;
        // The count is at least 1 here, so it also serves as the result true.
        return ++sent;
    }
    void OnOpen() override {}
    void OnLost() override {}
};

struct PacketQueueTest : SessionFixture {
    SlowSession slow;
    // Hides the fixture's Connect, since it is the slow session and not the shared one that must
    // open.
    void Connect() {
        slow.ConnectServer("127.0.0.1", server.Port());
        ASSERT_TRUE(waitUntil([&] { return slow.Update(), slow.IsOpen(); }));
    }
};

TEST_F(PacketQueueTest, KeepsWhatWaitsApartFromALostConnectionUntilItIsAskedFor) {
    slow.Ask(202);
    EXPECT_FALSE(slow.HasQueue()) << "what is asked offline is dropped";
    Connect();
    slow.stuck = true;
    for (std::uint32_t protocol = 200; protocol < 207; ++protocol) slow.Ask(protocol);
    EXPECT_TRUE(slow.HasSendQueue(ePACKET_ID::GS_BUILDING_UPGRADE_REQ));
    // Closing for a reconnect moves all seven waiting messages, 200 to 206, into the backup.
    slow.Close(TNetFB::EnumClose::WithReconnect);
    EXPECT_FALSE(slow.HasQueue());
    EXPECT_EQ(slow.BackupQueueCount(), 7u);

    slow.stuck = false;
    ASSERT_TRUE(slow.Connect());
    ASSERT_TRUE(waitUntil([&] { return slow.Update(), slow.IsOpen(); }));
    // A new connection alone sends none of them; SendBackupQueue puts them back in line, and one
    // update sends six.
    EXPECT_EQ(slow.sent, 0);
    slow.SendBackupQueue();
    slow.Update();
    EXPECT_EQ(slow.sent, 6);
    EXPECT_TRUE(slow.HasSendQueue(ePACKET_ID::GS_BUILDING_PRODUCT_REQ)) << "the seventh waits for the next frame";
    EXPECT_EQ(slow.BackupQueueCount(), 0u);
}

TEST_F(PacketQueueTest, GrowsForALongMessage) {
    auto message = PacketQueue::CreateMessage();
    message->Push(std::vector<std::uint8_t>(16, 1));
    message->Push(std::vector<std::uint8_t>(20'000, 2));
    EXPECT_EQ(message->bytes.size(), 20'016u);
    // The last byte shows that the second part was appended behind the first.
    EXPECT_EQ(message->bytes.back(), 2);
    PacketQueue::Release(message);
    EXPECT_TRUE(PacketQueue::CreateMessage()->bytes.empty());
}

}  // namespace
}  // namespace game
