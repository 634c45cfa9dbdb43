/*
 * Searches for players by name and checks what comes back to the one who opened the popup. A typed
 * name is checked first, then sent, and the answer fills a list from which a tap chooses. The
 * popup reports through two callbacks, which the fixture writes into its strings for the tests to
 * compare.
 */
#include "events/ClientEvents.h"
#include "net/Error.h"
#include "net/messages/Take.h"
#include "ui/GameFixture.h"
#include "ui/player/GUI_UserSearchPopup.h"

namespace game {
namespace {

struct UserSearch : GameFixture {
    GUI_UserSearchPopup& OpenPopup(bool canFindSelf = false) {
        return *Open<GUI_UserSearchPopup>({.onChosen = [this](const FoundUser& user) { chosen = user.name; },
                                           .onClosed = [this](bool any) { closed = any ? "chosen" : "nobody"; },
                                           .canFindSelf = canFindSelf});
    }
    // Both stay empty until a callback runs, so an empty closed means that the popup hasn't
    // reported its end.
    std::string chosen, closed;
};

TEST_F(UserSearch, HandsTheChosenPlayerBack) {
    LetServerAnswer();
    GUI_UserSearchPopup& popup = OpenPopup();
    popup.m_inputSearch->value = "Ol";
    popup.m_btnSearch->click();
    // The field is emptied on sending, before the answer is here.
    EXPECT_EQ(*popup.m_inputSearch->value, "");
    ASSERT_TRUE(Until([&] { return !popup.m_sheetSearchList->Empty(); }));
    step();
    ASSERT_EQ(popup.m_sheetSearchList->ItemCount(), 1);  // not the player himself
    auto* const row = popup.m_sheetSearchList->GetSheetBlockHandler<GUI_UserSearchPopup::Block>(0);
    // The row puts the guild's tag before the name, while the callback below gets the name alone.
    EXPECT_EQ(row->player->m_lblUserName->text, "[OLD]Olga");
    Refuse(ePACKET_ID::GS_USER_FIND_NAME_NEW_ACK, static_cast<int>(proto::Error::E_USER_NAME_NOT_FOUND));
    EXPECT_EQ(Toast(), "E_USER_NAME_NOT_FOUND");
    EXPECT_EQ(popup.m_sheetSearchList->ItemCount(), 1) << "those found before stay";
    EXPECT_TRUE(tap(row->object()));
    EXPECT_EQ(chosen, "Olga");
    EXPECT_EQ(closed, "chosen");
}

// The first request is lost with the connection. The popup has to keep the name, as its field is
// empty by then, and ask again once loading is complete.
TEST_F(UserSearch, GoesOnAfterALostConnection) {
    GUI_UserSearchPopup& popup = OpenPopup();
    popup.m_inputSearch->value = "Olga";
    popup.m_btnSearch->click();
    EXPECT_TRUE(Asked<proto::GS_USER_FIND_NAME_NEW_REQ>());
    session.Close(TNetFB::EnumClose::Silently);
    Connect();
    GameEventHandler::Instance().AddUpdatedEvent(GameEvent::ID::UPDATE_LOAD_ASYNC_COMPLATE_NOTICE);
    step();
    EXPECT_EQ(Taken<std::string>(Asked<proto::GS_USER_FIND_NAME_NEW_REQ>()->Name()), "Olga");
}

TEST_F(UserSearch, AsksOnlyForNames) {
    const std::string own = User::UserName();
    const struct {
        const char* name;
        // The single letter takes two bytes in UTF-8, so a check that counted bytes would let it
        // through.
        std::string typed;
        const char* toast;
    } cases[] = {{"nothing", "", "CHAT_UI_ERROR_NO_SUBSTANCE"},
                 {"a letter", "\xC3\x84", "CHAT_ER_SEARCH_MORE_2_LETTER"}};
    GUI_UserSearchPopup& popup = OpenPopup();
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        popup.m_inputSearch->value = c.typed;
        popup.m_btnSearch->click();
        EXPECT_EQ(Toast(), c.toast);
        ToastMessage::RemoveAll();
        pass(5);
    }
    // Neither text may reach the server.
    EXPECT_TRUE(HasAskedNothing());
    popup.Close();
    EXPECT_EQ(closed, "nobody");
}

}  // namespace
}  // namespace game
