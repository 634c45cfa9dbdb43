/*
 * Feeds guild logs to a strip that shows the newest log of a chosen type, and checks its text,
 * date and picture. A small window made for the test hosts the strip, and the fixture opens it
 * before the test loads its tables. Each log arrives as a server message, after which Update()
 * picks the one to show. The cases share one strip and run in order, so what one leaves behind is
 * the starting point of the next.
 */
#include "data/tables/CLIENT_COMMANDER_PORTRAIT_INFO.h"
#include "data/tables/CLIENT_SPRITE_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_GUILD_LOG_INFO.h"
#include "engine/Named.h"
#include "model/guild/GuildPlayer.h"
#include "tools/TableWriter.h"
#include "ui/GuiFixture.h"
#include "ui/guild/GuildLogInfo.h"
#include "ui/system/WindowDisplay.h"

namespace game {
namespace {

class GUI_LogStripWindow final : public WindowDisplay {
public:
    BoundGroup<GuildLogInfo> logInfo{"logInfo"};
};
const Named<GUI_LogStripWindow> s_window;

struct GuildLogStrip : GuiFixture {
    // Refers into the open window, so it is valid only as long as that window lives.
    GuildLogInfo& info = *Open<GUI_LogStripWindow>()->logInfo;
};

TEST_F(GuildLogStrip, ShowsTheNewestLogOfAKindWithTheMemberWhomItIsAbout) {
    LoadSample<COMMON_GUILD_LOG_INFO>("[TABLE]\nKIND TextKey Type SpriteKey\n1 LOG_{0} 1 ICON");
    LoadSample<COMMON_CONST_INFO>(
        "[CONST]\nCOMMANDER_CUSTOM_IMAGE_BASE_FIRST 100\nCOMMANDER_CUSTOM_IMAGE_BASE_SECOND 10");
    LoadSample<CLIENT_COMMANDER_PORTRAIT_INFO>("[TABLE]\nKIND PortraitIconKey\n1 FACE_1\n3 FACE_3");
    LoadSample<CLIENT_SPRITE_INFO>("[SPRITE]\nSpriteKey SpriteName\nICON icon\nFACE_1 first\nFACE_3 face");
    auto member = Member(8, Rank::R1), withPicture = Member(9, Rank::R1);
    // Member 8 is shown by model 3, which leads through FACE_3 to the sprite "face". Member 9 has
    // a picture of his own instead.
    member.UserInfo = answer::INFO_USER{.UserID = 8, .HeroModelID = 3};
    withPicture.UserInfo = answer::INFO_USER{.UserID = 9, .ImageID = 1001, .UseCustomPortrait = 1};
    JoinGuild(50, {Member(7, Rank::R4), member, withPicture});

    // Without a log the normal type falls back to a default text, while the others stay blank.
    info.Update(EnumGuildLogType::NORMAL);
    EXPECT_EQ(info.lbl_Log->text, "GUILD_UI_LOG_DEFAULT");
    info.Update(EnumGuildLogType::INVADER_DEFENSE);
    EXPECT_EQ(info.lbl_Log->text, "");

    const struct {
        int kind, about, row;
        EnumGuildLogType type;
        const char* sprite;
        bool isFace;
    } cases[] = {
        {101, 8, 1, EnumGuildLogType::NORMAL, "icon", false},
        {1101, 8, 1, EnumGuildLogType::FESTIVAL, "face", true},
        {1101, 99, 1, EnumGuildLogType::FESTIVAL, "first", true},  // this member has left the guild
        {1201, 8, 1, EnumGuildLogType::INVADER_DEFENSE, "face", true},
        {1201, 9, 1, EnumGuildLogType::INVADER_DEFENSE, "face", true},  // covered by the member's own picture
        {1201, 0, 1, EnumGuildLogType::INVADER_DEFENSE, "icon", false},
        {1201, 8, 2, EnumGuildLogType::INVADER_DEFENSE, "icon", false},  // no such row: everything stays as it was
    };
    int date = 0;
    // The rising date makes each log the newest and its ID unique. The row in the ID chooses the
    // table row, here LOG_{0} filled with "Kim", whereas the JSON's Type decides which Update()
    // finds it.
    for (const auto& c : cases) {
        SCOPED_TRACE(++date);
        const std::string text = std::string(R"({"Params": ["Kim"], "Type": )") + std::to_string(c.kind) +
                                 R"(, "UserID": )" + std::to_string(c.about) + "}";
        Receive(answer::GS_GUILD_LOG_NFY{
            .Log = answer::INFO_GUILD_LOG{.LogID = ObjID(EnumCategory::Guild, c.row, date),
                                          .Date = date,
                                          .Description = ToBytes(answer::INFO_GUILD_LOG_DESC{.Log = text})}});
        info.Update(c.type);
        EXPECT_EQ(info.lbl_Log->text, "LOG_Kim");
        EXPECT_EQ(info.lbl_LogTime->text, "1970-01-01");
        EXPECT_EQ(info.spr_LogIcon->spriteName, c.sprite);
        EXPECT_EQ(info.spr_LogIconBG->active(), c.isFace);
        // The own picture and the sprite exclude each other. The case after member 9's shows that
        // the strip also changes back.
        EXPECT_EQ(info.custom_Portrsit->active(), c.about == 9);
        EXPECT_EQ(info.spr_LogIcon->enabled(), c.about != 9);
    }
}

}  // namespace
}  // namespace game
