// What windows request, and which answers they take for their own.
#include "core/events/GameEventHandler.h"
#include "engine/Named.h"
#include "events/GameEvent.h"
#include "net/answer/GS_GACHA.h"
#include "net/answer/GS_GUILD.h"
#include "net/proto/GS_GACHA.h"
#include "net/proto/GS_GUILD.h"
#include "net/proto/GS_TIMEDTASK.h"
#include "requests/Base.h"
#include "requests/Events.h"
#include "requests/Guild.h"
#include "ui/GameFixture.h"
#include "ui/system/PopupDisplay.h"

namespace game {
namespace {

// Counts what reaches it. The three methods that ask return true if a request went out and false
// if an earlier one is still awaited.
struct GUI_AskingPopup final : PopupDisplay {
    int own = 0, all = 0, requests = 0;

    bool AskForPage(int page) {
        return AskOnce<proto::GS_GUILD_LIST_ACK>(SendHandle::SendGS_GUILD_LIST_REQ, page, 10, true);
    }
    bool Draw() {  // costs something
        return AskOnce<proto::GS_GACHA_PLAY_ACK>([] { return SendHandle::SendGS_GACHA_PLAY_REQ(1, false, 1); });
    }
    bool Finish() {  // the request also blocks touches
        return AskOnce<proto::GS_TIMEDTASK_FINISH_ACK>(SendHandle::SendGS_TIMEDTASK_FINISH_REQ, 3);
    }

protected:
    void OnBuilt() override {
        // Both handlers listen for the same packet. The first hears answers to this popup's own
        // requests, the second hears every one that arrives, and the difference between own and
        // all is what the tests look at.
        ReceiveAnswer(&GUI_AskingPopup::OnOwn);
        ReceivePacket(&GUI_AskingPopup::OnAny);
        Asks(&GUI_AskingPopup::Ask);
    }

private:
    void OnOwn(const proto::GS_GUILD_LIST_ACK&) { ++own; }
    void OnAny(const proto::GS_GUILD_LIST_ACK&) { ++all; }
    void Ask() { ++requests; }
};
const Named<GUI_AskingPopup> s_popup;

struct AskingOnce : GameFixture {
    const Ref<GUI_AskingPopup> popup = Open<GUI_AskingPopup>();

    // Goes in frames of one second and updates the session after each, so that waiting requests
    // can run out as they would in play.
    void Wait(int seconds) {
        for (int i = 0; i < seconds; ++i) {
            step(1);
            session.Update();
        }
    }
};

TEST_F(AskingOnce, LastsUntilTheAnswerCantComeAnyMore) {
    EXPECT_TRUE(popup->AskForPage(1));
    EXPECT_FALSE(popup->AskForPage(1));
    // A refusal is an answer too, so the page may be asked for again at once.
    Refuse(ePACKET_ID::GS_GUILD_LIST_ACK, 31);
    EXPECT_TRUE(popup->AskForPage(1));
    Wait(20);
    EXPECT_FALSE(popup->AskForPage(1)) << "a silent connection may still bring it";
    // Together with the 20 seconds before, 42 have passed since the last request that went out.
    Wait(22);
    EXPECT_TRUE(popup->AskForPage(1)) << "no answer will come";
}

TEST_F(AskingOnce, TellsOwnAnswersFromOthers) {
    popup->AskForPage(1);
    popup->Close();
    Open<GUI_AskingPopup>();
    // Reopening the popup frees it to ask for a page again, unlike the draw, which costs something
    // and stays barred in a later test.
    EXPECT_TRUE(popup->AskForPage(2));
    Answer(answer::GS_GUILD_LIST_ACK{});
    EXPECT_EQ(popup->own, 0) << "it was asked for before the popup was closed";
    // Answers are matched in the order of the requests: the first belonged to page 1, this one
    // belongs to page 2. The third finds no request left and raises just the count of all.
    Answer(answer::GS_GUILD_LIST_ACK{});
    EXPECT_EQ(popup->own, 1);
    Answer(answer::GS_GUILD_LIST_ACK{});
    EXPECT_EQ(popup->own, 1) << "nobody has asked";
    EXPECT_EQ(popup->all, 3);
}

TEST_F(AskingOnce, HearsTheLastAnswerOfALostConnection) {
    LetServerAnswer();
    // The connection closes right after the answer, which must still reach the popup.
    ASSERT_TRUE(server.Faults().Add("close-after:GS_GUILD_LIST_REQ"));
    popup->AskForPage(1);
    letOthersRest();  // so that the answer and the loss are noticed in the same frame
    EXPECT_TRUE(Until([&] { return !session.IsOpen(); }));
    EXPECT_EQ(popup->own, 1);
}

TEST_F(AskingOnce, PaysOnceThoughTheWindowWasClosedMeanwhile) {
    EXPECT_TRUE(popup->Draw());
    popup->Close();
    Open<GUI_AskingPopup>();
    EXPECT_FALSE(popup->Draw());
    Wait(15);
    EXPECT_FALSE(popup->Draw());
    Answer(answer::GS_GACHA_PLAY_ACK{});
    EXPECT_TRUE(popup->Draw());
}

TEST_F(AskingOnce, ShowsThePlayerThatHisOrderStillWaits) {
    EXPECT_TRUE(popup->Finish());
    Wait(12);
    EXPECT_FALSE(session.Requests().BlocksTouches()) << "he may go on with something else";
    // Nothing is sent this time, but touches are blocked again to show that the order is pending.
    // That block ends within 12 seconds like the first.
    EXPECT_FALSE(popup->Finish());
    EXPECT_TRUE(session.Requests().BlocksTouches());
    Wait(12);
    EXPECT_FALSE(session.Requests().BlocksTouches());
    popup->Close();
    EXPECT_FALSE(Open<GUI_AskingPopup>()->Finish()) << "it was ordered before the popup was closed";
    EXPECT_TRUE(session.Requests().BlocksTouches());
}

TEST_F(AskingOnce, IsRepeatedAfterEachLogin) {
    EXPECT_EQ(popup->requests, 1);
    // Drawing everything anew doesn't ask again. The login event further down does, a frame later.
    scene->RefreshAll();
    EXPECT_EQ(popup->requests, 1);
    GameEventHandler::Instance().AddUpdatedEvent(ID::UPDATE_LOAD_ASYNC_COMPLATE_NOTICE);
    step();
    EXPECT_EQ(popup->requests, 2);
}

}  // namespace
}  // namespace game
