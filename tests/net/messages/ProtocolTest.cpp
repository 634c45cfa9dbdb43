/*
 * Checks the readers and fillers of records against Facts, which gives for a record's name both
 * the bytes of a message and the text that reading it must yield. The tables RecordReader::kAll
 * and RecordFiller::kAll drive the comparisons, and a reader runs only on bytes that VerifyRecord
 * has accepted. Further tests hand damaged bytes to the verifier and look up message types by
 * their ids.
 */
#include <gtest/gtest.h>

#include <random>

#include "core/EnumNames.h"
#include "net/AllRecords.h"
#include "net/Facts.h"
#include "net/messages/Protocol.h"
#include "net/request/GS_USER.h"

namespace game {
namespace {

TEST(Protocol, ReadsEveryFieldOfTheFacts) {
    const Facts facts;
    EXPECT_EQ(RecordReader::kAll.size(), facts.Count());
    for (const auto& entry : RecordReader::kAll) {
        SCOPED_TRACE(entry.name);
        const Facts::Built built = facts.Build(entry.name);
        ASSERT_TRUE(VerifyRecord(entry.index, built.bytes));
        EXPECT_EQ(entry.read(Root(built.bytes)), built.text);
    }
}

TEST(Protocol, WritesEveryFieldOfTheFacts) {
    const Facts facts;
    // A filler's entry is paired with its reader through the id, so what it wrote can be read back
    // as text and compared.
    std::map<std::uint16_t, std::string (*)(const void*)> readers;
    for (const auto& entry : RecordReader::kAll) readers[entry.index] = entry.read;
    for (const auto& entry : RecordFiller::kAll) {
        SCOPED_TRACE(entry.name);
        const auto written = entry.write();
        ASSERT_TRUE(VerifyRecord(entry.index, written));
        EXPECT_EQ(readers[entry.index](Root(written)), facts.Build(entry.name).text);
    }
}

// Messages that pass the check are read to the last field. The sanitizers report reads outside of the buffer.
TEST(Protocol, ReadsOnlyInsideTruncatedAndAlteredMessages) {
    const Facts facts;
    // The fixed seed repeats the same cuts and changes in each run, so a failure can be
    // reproduced.
    std::mt19937 random(7);
    int passed = 0;
    const auto Try = [&](const RecordReader::Entry& entry, const std::vector<std::uint8_t>& bytes) {
        if (VerifyRecord(entry.index, bytes)) ++passed, entry.read(Root(bytes));
    };
    for (const auto& entry : RecordReader::kAll) {
        SCOPED_TRACE(entry.name);
        const std::vector<std::uint8_t> sound = facts.Build(entry.name).bytes;
        for (int i = 0; i < 20; ++i) {
            // The remainder keeps between 0 and size - 1 bytes, so at least the last one is
            // missing.
            Try(entry, {sound.begin(), sound.begin() + static_cast<std::ptrdiff_t>(random() % sound.size())});
            std::vector<std::uint8_t> altered = sound;
            for (auto left = 1 + random() % 3; left > 0; --left) {
                altered[random() % altered.size()] = static_cast<std::uint8_t>(random());
            }
            Try(entry, altered);
        }
    }
    // A verifier that refused too much would leave the readers untested, and the test would pass
    // without this count.
    EXPECT_GT(passed, 1000);
}

// Found by the fuzzer: a list of records right behind a field that ends the message.
TEST(Protocol, LooksForKindsOnlyBeforeUnions) {
    const std::vector<std::uint8_t> bytes{12, 0, 0, 0, 8, 0, 12, 0, 27, 0, 4, 0, 8, 0,  0, 0, 8, 0, 0,  0,
                                          0,  0, 0, 1, 2, 0, 0,  0, 1,  0, 0, 0, 0, 88, 0, 0, 1, 0, 16, 7};
    EXPECT_FALSE(Verify(ePACKET_ID::GS_FIELD_TASK_INFO_ACK, bytes));
}

TEST(Protocol, KnowsEachMessageByItsId) {
    EXPECT_EQ(FindMessageType(ePACKET_ID::GS_PACKET_BEGIN)->name, "GS_LOGIN_REQ");  // a range mark with the same id
    EXPECT_EQ(EnumName(ePACKET_ID::GS_PACKET_BEGIN), "GS_LOGIN_REQ");
    EXPECT_EQ(FindMessageType(ePACKET_ID::GS_LOGOUT_REQ), nullptr);
    EXPECT_EQ(FindMessageType(static_cast<ePACKET_ID>(4'000'000)), nullptr);
    // The bytes are a sound ping, but an id without a message type has nothing to check them
    // against.
    EXPECT_FALSE(Verify(ePACKET_ID::GS_LOGOUT_REQ, ToBytes(request::GS_USER_PING_REQ{})));
}

}  // namespace
}  // namespace game
