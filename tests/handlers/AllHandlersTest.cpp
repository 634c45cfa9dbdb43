#include "engine/Log.h"
#include "handlers/OnRecvHandle.h"
#include "net/AllRecords.h"
#include "net/Facts.h"
#include "net/IPACKET_ERROR.h"
#include "net/messages/Protocol.h"
#include "net/request/GS_VIP.h"
#include "ui/GameFixture.h"

namespace game {
namespace {

struct AllHandlers : GameFixture {};

// A player of whom little is known gets any message: empty, full of things that he doesn't have, or refused.
TEST_F(AllHandlers, GoOnWhateverIsMissing) {
    const Facts facts;
    const auto empty = ToBytes(request::GS_VIP_DAILY_REWARD_REQ{});
    const IPACKET_ERROR refusal{.code = 1};
    int handlers = 0;
    for (const auto& entry : RecordReader::kAll) {
        const MessageType* const type = FindMessageType(entry.index);
        const auto handle = type ? OnRecvHandle::Find(type->id) : nullptr;
        if (!handle) continue;
        SCOPED_TRACE(entry.name);
        ++handlers;
        EXPECT_NO_THROW(handle(Root(empty), nullptr));
        EXPECT_NO_THROW(handle(Root(facts.Build(entry.name).bytes), nullptr));
        EXPECT_NO_THROW(handle(nullptr, &refusal));
    }
    EXPECT_GT(handlers, 500);
    engine::takeLog();
}

}  // namespace
}  // namespace game
