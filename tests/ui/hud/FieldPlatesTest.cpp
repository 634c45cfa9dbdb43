/*
 * Three plates of the field map that have to follow data changing beneath them: a bookmark whose
 * name is replaced, a raid monster whose round is set anew, and a bubble that blinks while its
 * view keeps opening it. In each test the same plate stays open, and new data or another OpenHUD
 * call must update it without starting it over.
 */
#include "PlateFixture.h"
#include "data/tables/CLIENT_AUTO_TRANSLATION_INFO.h"
#include "data/tables/COMMON_TEXTLIST_INFO.h"
#include "handlers/Receive.h"
#include "model/guild/GuildPlayer.h"
#include "net/answer/GS_GUILD.h"
#include "net/answer/GS_USER.h"
#include "tools/TableWriter.h"
#include "ui/hud/GUI_HUDTimedTaskReady.h"
#include "ui/hud/GUI_HUD_Field_BookMark.h"

namespace game {
namespace {

TEST_F(PlateFixture, ABookmarksTranslationBelongsToItsName) {
    LoadSample<COMMON_TEXTLIST_INFO>(R"(
        [TABLE]
        LANGUAGE_KIND  NAME     TranslateCode
        2              English  en)");
    LoadSample<CLIENT_AUTO_TRANSLATION_INFO>(R"(
        [TABLE]
        ChatMessage  ChatMessage_KR  ChatMessage_EN
        Gold         korean          Oro)");
    const ObjID id(EnumCategory::Bookmark, 0, 3);
    // Sends the bookmark under the same ID, so a second call replaces the name instead of adding a
    // bookmark.
    const auto name = [&](const char* text) {
        Receive(answer::GS_USER_BOOKMARK_CREATE_ACK{.BookmarkInfos = {{.GameObjID = id, .Name = text}}});
    };
    name("Gold");
    WorldThing& place = Make(id);
    auto* const plate = manager.OpenHUD<GUI_HUD_Field_BookMark>(&place);
    EXPECT_EQ(plate->m_lblName->text, "Gold");
    plate->m_btnTranslate->click();
    EXPECT_EQ(plate->m_lblName->text, "Oro");
    name("Oil");
    manager.OpenHUD<GUI_HUD_Field_BookMark>(&place);
    // The translation on show belongs to Gold, so the new name has to appear as it is.
    EXPECT_EQ(plate->m_lblName->text, "Oil");
    name("Gold");
    manager.OpenHUD<GUI_HUD_Field_BookMark>(&place);
    // With the old name back, its translation returns without another click; the next click goes
    // back to the original.
    EXPECT_EQ(plate->m_lblName->text, "Oro");
    plate->m_btnTranslate->click();
    EXPECT_EQ(plate->m_lblName->text, "Gold");
}

TEST_F(PlateFixture, ARaidsMonsterCountsDownToTheNextRound) {
    // The monster's clock comes from the raid event of the player's own guild, so he has to be in
    // one first.
    JoinGuild(50, {Member(7, Rank::R1)});
    const auto round = [](std::int64_t secondsLeft) {
        // The extra 500 ms outlast the 0.1 seconds that pass before the check: 90.4 seconds are
        // left then, which reads 01:30.
        Receive(answer::GS_GUILD_INVADER_EVENT_NFY{
            .InvaderEvent =
                answer::INFO_GUILD_INVADER_EVENT{.EventID = static_cast<std::int64_t>(ObjID::MakeContentID(
                                                     EnumCategory::Guild, EnumGuildInvaderEventKind::Raid)),
                                                 .RoundEndTime = GameTimer::Now().count() + secondsLeft * 1000 + 500}});
    };
    auto* const plate =
        manager.OpenHUD<GUI_HUDNamePlate>(&Make(ObjID(EnumCategory::Monster, 1, 1)), {.isMyGuildRaidMonster = true});
    // The plate stays open between the rounds, so the second pass shows that it takes over a new
    // end time.
    for (const auto& [left, shown] : {std::pair(90, "01:30"), {30, "00:30"}}) {
        round(left);
        pass(0.1);
        EXPECT_EQ(plate->m_goRaid->m_lblTimeRaid->text, shown);
    }
}

// Opening the bubble again must not restart its rhythm. It shows at 1 second, is hidden at 2.5 and
// shows again at 7.5, counted from the first opening, though it is opened twice more in between.
TEST_F(PlateFixture, AResourceSitesBubbleComesAndGoesWhateverItsViewRefreshes) {
    WorldThing& site = Make(ObjID(EnumCategory::GuildBuilding, 6, 1));
    const GUI_HUDTimedTaskReady::PARAM talk{.eUIType = GUI_HUDTimedTaskReady::UIType::GUILD_RESOURCE_DOUBLE};
    auto* const bubble = manager.OpenHUD<GUI_HUDTimedTaskReady>(&site, talk);
    pass(1);
    EXPECT_TRUE(bubble->m_pRootObject->active());
    manager.OpenHUD<GUI_HUDTimedTaskReady>(&site, talk);
    pass(1.5);
    EXPECT_FALSE(bubble->m_pRootObject->active());
    // Opened during the pause: the bubble has to stay hidden, or each refresh of the view would
    // make it flash.
    manager.OpenHUD<GUI_HUDTimedTaskReady>(&site, talk);
    EXPECT_FALSE(bubble->m_pRootObject->active());
    pass(5);
    EXPECT_TRUE(bubble->m_pRootObject->active());
}

}  // namespace
}  // namespace game
