/*
 * Calls the helpers that show details of a player, hero, stage or place, and checks where each of
 * them leads. A table pairs every call with the windows and the toast that it should bring, and
 * one loop runs them all. The cases share one User, whose number 7 decides between his own window
 * and a stranger's.
 */
#include "data/local/LocalData.h"
#include "data/tables/COMMON_EXPLOREBATTLE_INFO.h"
#include "model/User.h"
#include "model/player/UserBaseData.h"
#include "tools/TableWriter.h"
#include "ui/MessageFixture.h"
#include "ui/player/DetailWindows.h"
#include "world/WorldObjectManager.h"

namespace game {
namespace {

struct DetailWindows : MessageFixture {
    // Player 7 is himself from here on, and 8 in the cases is somebody else.
    DetailWindows() { User::UserBaseData().MyObjID = ObjID(EnumCategory::User, 0, 7); }
    ~DetailWindows() override {
        // Both outlive the test, so the next one would start with this player and server.
        WorldObjectManager::ViewServerID = 0;
        User::DestroyInstance();
    }
};

TEST_F(DetailWindows, SuitWhatWasTapped) {
    // The type decides the way: Suppression opens the window with its popup, ExploreMonster the
    // popup alone, and Tutorial nothing.
    LoadSample<COMMON_EXPLOREBATTLE_INFO>(
        "[STAGE]\nKIND  Type\n1     Tutorial\n2     Suppression\n4     ExploreMonster");
    const ObjID hero(EnumCategory::Hero, 3, 1);
    struct Case {
        const char* name;
        std::function<void()> tap;
        // Empty together with an empty toast, it says only that the call brings no toast.
        std::vector<const char*> windows;
        const char* toast = "";
    };
    const Case cases[] = {
        {"himself", [] { Util::OpenCommanderDetailInfo(7, 5); }, {"GUI_CommanderPopup"}},
        {"another player", [] { Util::OpenCommanderDetailInfo(8); }, {"GUI_CommanderInfoPopup"}},
        {"in the arena's ranking", [] { Util::OpenCommanderDetailInfo_ForRank(7, 3202); }, {"GUI_CommanderArenaPopup"}},
        {"in another one", [] { Util::OpenCommanderDetailInfo_ForRank(8, 1); }, {"GUI_CommanderInfoPopup"}},
        {"a hero of nobody", [&] { Util::OpenHeroDetailInfo(0, hero); }, {}, "E_USER_NOT_FOUND"},
        {"no hero", [] { Util::OpenHeroDetailInfo(8, {}); }, {}, "E_HERO_NOT_FOUND"},
        {"a stage", [] { Util::GotoSuppressionPopupDirect(2); }, {"GUI_SuppressionWindow", "GUI_SuppressionPopup2"}},
        {"a monster's", [] { Util::GotoSuppressionPopupDirect(4); }, {"GUI_SuppressionPopup2"}},
        {"a tutorial's", [] { Util::GotoSuppressionPopupDirect(1); }, {}},
        {"a place",
         [] {
             Util::OpenMoveUserIslePopup({3, 4});
         },
         {"GUI_MoveUserIslePopup"}},
    };
    WorldObjectManager::ViewServerID = LocalData::ServerID;
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        c.tap();
        EXPECT_EQ(Toast(), c.toast);
        for (const char* const window : c.windows) EXPECT_TRUE(LedTo(window)) << window;
        // A toast left here would be read as that of the next case.
        ToastMessage::RemoveAll();
        pass(5);
    }
}

}  // namespace
}  // namespace game
