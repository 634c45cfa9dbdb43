/*
 * Checks the form for sending an opinion: what may be typed and sent, what a refusal or a late
 * answer does to it, and how it is left. The fixture sets short limits and opens the form through
 * the button of the popup before it, so both windows are there when a test begins. Requests and
 * answers are played by hand, which lets a test act between the two.
 */
#include "data/tables/COMMON_CONST_INFO.h"
#include "net/Error.h"
#include "net/answer/GS_USER.h"
#include "net/messages/Take.h"
#include "net/proto/GS_USER.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/settings/GUI_OpinionPopup.h"
#include "ui/settings/GUI_OpinionSendPopup.h"

namespace game {
namespace {

struct Opinion : GameFixture {
    Opinion() {
        LoadSample<COMMON_CONST_INFO>("[CONST]\nOPTION_USER_OPINION_TITLE_MAX 4\nOPTION_USER_OPINION_CONTENT_MAX 6\n");
        Open<GUI_OpinionPopup>()->btnEnter->click();
        // Fetched once and used even after the form has closed and opened again, so the tests
        // count on the same window object being kept.
        form = Opened<GUI_OpinionSendPopup>().get();
        step();
    }
    ~Opinion() override { COMMON_CONST_INFO::Instance().Free(); }
    GUI_OpinionSendPopup* form = nullptr;
};

TEST_F(Opinion, IsSentOnceAndKeptWhenItIsRefused) {
    const struct {
        const char *title, *content, *length;
        bool canBeSent;
    } cases[] = {{"", "good", "4/6", false}, {"Game", "", "0/6", false}, {"Gamers", "I like it", "6/6", true}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.title);
        form->inputTitle->value = "";
        form->inputContent->value = "";
        form->inputTitle->type(c.title);
        form->inputContent->type(c.content);
        EXPECT_EQ(form->lblTextLength->text, c.length);
        EXPECT_EQ(form->btnSend->isEnabled(), c.canBeSent);
    }
    form->btnSend->click();
    // The second click comes before the answer and must not ask again.
    form->btnSend->click();
    const auto* const asked = Asked<proto::GS_USER_OPINION_REQ>();
    EXPECT_EQ(Taken<std::string>(asked->Title()), "Game");
    EXPECT_EQ(Taken<std::string>(asked->Content()), "I like");
    EXPECT_TRUE(HasAskedNothing());
    Refuse(ePACKET_ID::GS_USER_OPINION_ACK, static_cast<int>(proto::Error::E_SERVER_LOGIC));
    EXPECT_EQ(*form->inputContent->value, "I like");
    form->btnSend->click();
    Answer(answer::GS_USER_OPINION_ACK{});
    EXPECT_EQ(Box(), "COMMON_POPUP_OPINION_SEND_DESC_07");
    EXPECT_FALSE(form->IsOpened());
    EXPECT_FALSE(Opened<GUI_OpinionPopup>());
}

// The answer belongs to the form that was given up, so it must not close the one opened since.
TEST_F(Opinion, IsKeptWhenTheAnswerToTheLastOneComes) {
    const auto type = [&] {
        form->inputTitle->type("Game");
        form->inputContent->type("good");
    };
    type();
    form->btnSend->click();
    Escape();  // he doesn't wait
    Press("UI_COMMON_CONFIRM_CHECK");
    step();
    Opened<GUI_OpinionPopup>()->btnEnter->click();
    step();
    type();
    EXPECT_TRUE(form->IsOpened());
    Answer(answer::GS_USER_OPINION_ACK{});
    EXPECT_TRUE(form->IsOpened());
}

TEST_F(Opinion, IsGivenUpOnlyWhenThePlayerIsSure) {
    Escape();
    Press("UI_COMMON_CONFIRM_CANCEL");
    EXPECT_TRUE(form->IsOpened());
    Escape();
    Press("UI_COMMON_CONFIRM_CHECK");
    EXPECT_FALSE(form->IsOpened());
    EXPECT_TRUE(Opened<GUI_OpinionPopup>()) << "from where he came";
}

}  // namespace
}  // namespace game
