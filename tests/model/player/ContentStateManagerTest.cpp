/*
 * Refreshes a ContentStateManager from lists of state IDs and checks which changes it reports. The
 * fixture packs the IDs into a server message, hands the list straight to the manager and collects
 * the IDs from the event that follows. The manager belongs to the fixture, so each test starts
 * with all states as New leaves them.
 */
#include <gtest/gtest.h>

#include "core/events/GameEventHandler.h"
#include "model/player/ContentStateManager.h"
#include "net/answer/GS_SERVER.h"
#include "net/messages/Protocol.h"
#include "net/proto/GS_SERVER.h"

namespace game {
namespace {

struct ContentStates : testing::Test {
    ContentStates() {
        auto& hub = GameEventHandler::Instance();
        hub.Dispatcher().AttachListener({this, &ContentStates::OnSwitched}, eEventPriority::Normal,
                                        {DATA_BASE_INFO_CONTENTSTATE::ID});
    }
    void OnSwitched(std::string_view, const EventParam& param) {
        for (const auto id : param.As<DATA_BASE_INFO_CONTENTSTATE>()->ChanegedIDs) {
            changed.push_back(static_cast<unsigned>(id));
        }
    }
    std::vector<unsigned> Receive(std::initializer_list<unsigned> ids) {
        answer::GS_SERVER_CONTENTSTATE_NFY message;
        for (const unsigned id : ids) message.ContentStates.push_back({.ContentStateID = id});
        const auto bytes = ToBytes(message);
        // Cleared just before Refresh, so that only its changes are returned; the listener has to
        // run before Refresh comes back.
        changed.clear();
        // The list points into bytes, which must outlive this call.
        states->Refresh(static_cast<const proto::GS_SERVER_CONTENTSTATE_NFY*>(Root(bytes))->ContentStates());
        return changed;
    }

    Ptr<ContentStateManager> states = ContentStateManager::New();
    std::vector<unsigned> changed;
};

TEST_F(ContentStates, AreOnWhileTheServerNamesThem) {
    using IDs = std::vector<unsigned>;
    EXPECT_EQ(Receive({7, 12}), (IDs{7, 12}));
    // 14 is switched on and 12, no longer named, goes off; the new ones are told first. 7 stays on
    // silently, and 0 and 65 are ignored.
    EXPECT_EQ(Receive({7, 14, 0, 65}), (IDs{14, 12}));
    EXPECT_TRUE(states->GetContentStateActive(EnumContentState::GLOBAL_PVP));
    EXPECT_FALSE(states->GetContentStateActive(EnumContentState::BLOCK_RECEIVE_MAIL_ITEM));
    // Another order of the same IDs is no change.
    EXPECT_EQ(Receive({14, 7}), IDs{});
    EXPECT_EQ(Receive({}), IDs{});
    EXPECT_TRUE(states->GetContentStateActive(EnumContentState::ENABLE_ADMOB)) << "an empty list says nothing";
}

}  // namespace
}  // namespace game
