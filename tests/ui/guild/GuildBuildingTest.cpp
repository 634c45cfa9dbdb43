// What a guild's building does, and what can be done with it from the field map.
#include <regex>

#include "data/tables/COMMON_BUFF_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_GUILD_BUILDING_INFO.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "model/guild/GuildPlayer.h"
#include "net/answer/INFO_GAMEOBJECT.h"
#include "net/messages/Nested.h"
#include "net/proto/GS_GUILD.h"
#include "net/proto/INFO_GAMEOBJECT.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/guild/GUI_GuildCommonPopup.h"
#include "ui/guild/GUI_GuildDonationInfoPopup.h"
#include "ui/guild/GuildBuildingLines.h"

namespace game {
namespace {
using Popup = GUI_GuildCommonPopup;
using Kind = EnumGuildBuildingKind;
using Status = EnumGuildBuildingStatus;

struct GuildBuildingPopup : GameFixture {
    GuildBuildingPopup() {
        // Level 1 of the stone gives 1000, read as 10%, and level 2 gives 1500, so its upgrade is
        // shown as the difference, +5%.
        LoadSample<COMMON_BUFF_INFO>(R"(
            [TABLE]
            KIND  Type          Recipient  BuffTarget  Properties
            10    GuildPassive  Own        (Guild)     (BaseDamage.0:MUL:1000)
            11    GuildPassive  Own        (Guild)     (BaseDamage.0:MUL:1500))");
        // The gun's values are chosen for their rounding: 1234 and 1299 both read as 12%, so no
        // change is shown, while 12345 and 22345 differ by a whole 1. KIND 2 has the costs that
        // the donation test needs.
        LoadSample<COMMON_GUILD_BUILDING_INFO>(R"(
            [TABLE]
            KIND  Level  ConsumptionsConstruct  ConsumptionsPerDonation  Skills     Properties
            2     1      (Resource.1:50000)     (Resource.1:100)         -          -
            3     1      -                      -                        -          (Harm.Missile:BASE:1234),(RangeBuff.Missile:BASE:12345)
            3     2      -                      -                        -          (Harm.Missile:BASE:1299),(RangeBuff.Missile:BASE:22345)
            4     1      -                      -                        -          (Durability.GuildBuilding:BASE:5000)
            4     2      -                      -                        -          (Durability.GuildBuilding:BASE:7500)
            10    1      -                      -                        (Buff.10)  -
            10    2      -                      -                        (Buff.11)  -
            13    1      -                      -                        -          -
            [DEFAULT]
            KIND  Name   Size
            2     TOWER  2
            3     GUN    2
            4     WALL   1
            10    STONE  2
            13    RAID   2)");
        LoadSample<COMMON_CONST_INFO>(
            "[CONST]\nREPAIR_MINUTE_GUILD_WALL 20\nGUILD_BUILDING_CONSTRUCTING_MAX_COUNT 2\n");
        JoinGuild(50, {Member(7, Rank::R4)});
    }
    // Puts a level 1 building with half its HP on the field and returns its ID. The ID depends on
    // the kind alone, so building the same kind again replaces the guild and status of the first
    // one instead of adding another. Tests use this to move a building from one status to the
    // next.
    static ObjID Build(Kind kind, int guild, Status status = Status::Active) {
        const ObjID id(EnumCategory::GuildBuilding, kind, 1);
        const auto bytes = ToBytes(answer::INFO_GAMEOBJECT{
            .GameObjID = id,
            .Description = answer::INFO_GAMEOBJECT_DESC_GUILD_BUILDING_OUTPOST{
                .LV = 1, .GuildID = guild, .Status = static_cast<int>(status), .HP = 2500, .HPMAX = 5000}});
        Field::FieldObjectContainer().Upsert(*Nested<proto::INFO_GAMEOBJECT>(bytes));
        // The field object is known for any guild, but the player's guild also keeps its own list
        // of buildings, which is filled by this message.
        if (guild == 50) {
            Receive(answer::GS_GUILD_BUILDING_UPDATE_NFY{
                .GuildBuildings = {{.BuildingID = id, .Level = 1, .Status = status, .AreaFunction = true}}});
        }
        return id;
    }
    // Joins the lines as "title value change|" for comparison in one string. An empty part still
    // leaves its space, so a line without a change ends in " |" and one without a value as well in
    // two spaces and the bar.
    static std::string Read(const std::vector<BuildingLine>& lines) {
        std::string text;
        for (const BuildingLine& line : lines) text += line.title + " " + line.value + " " + line.change + "|";
        return std::regex_replace(text, std::regex(R"(\[[^\]]*\])"), "");  // without colour codes
    }
};

TEST_F(GuildBuildingPopup, TellsWhatABuildingDoesAndWhatTheNextLevelChanges) {
    // "now" is looked for in the lines of a building of guild 9, "next" in those of the change to
    // level 2. The latter give the level 1 value and what is added: 7500 - 5000 makes the wall's
    // "5,000 + 2,500". The wall's HP now comes from the object on the field, not from the table.
    const struct {
        Kind kind;
        const char *now, *next;
    } cases[] = {
        {Kind::Turret, "GUILD_BUILDING_DESC_13 12% |GUILD_BUILDING_DESC_14 1.2 |",
         "GUILD_BUILDING_DESC_13 12% |GUILD_BUILDING_DESC_14 1.2 + 1|"},
        {Kind::Wall, "GUILD_UI_STRING_32 2,500 / 5,000 |GUILD_UI_STRING_33 20 |",
         "GUILD_UI_STRING_32 5,000 + 2,500|GUILD_UI_STRING_33 20 |"},
        {Kind::MonumentSoldier, "+10%", "+5%"},
        {Kind::RaidDevice, "GUILD_BUILDING_DESC_13_2  |", ""},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(static_cast<int>(c.kind));
        // A part of the text is enough, as the monument's cases give just the percentage. The
        // whole text is printed on failure.
        EXPECT_NE(Read(GuildBuildingLines(Build(c.kind, 9))).find(c.now), std::string::npos)
            << Read(GuildBuildingLines(Build(c.kind, 9)));
        EXPECT_NE(Read(GuildBuildingChanges(c.kind, 2)).find(c.next), std::string::npos)
            << Read(GuildBuildingChanges(c.kind, 2));
    }
}

TEST_F(GuildBuildingPopup, OffersOneThingToItsOwnGuild) {
    // The same active wall offers an upgrade or its removal depending on the state the popup is
    // opened with. A null button means that none may be offered, and an empty question that the
    // click asks the server straight away.
    const struct {
        const char* name;
        int guild;
        Status status;
        Popup::UIState state;
        Bound<UIButtonEx> Popup::*button;
        ePACKET_ID asked;
        const char* question = "";
    } cases[] = {
        {"of others", 9, Status::Active, Popup::UIState::INFORMATION, nullptr, {}},
        {"upgrade", 50, Status::Active, Popup::UIState::UPGRADE, &Popup::btn_Upgrade,
         ePACKET_ID::GS_GUILD_BUILDING_UPGRADE_REQ},
        {"take it back", 50, Status::Active, Popup::UIState::INFORMATION, &Popup::btn_Collection,
         ePACKET_ID::GS_GUILD_BUILDING_REMOVE_REQ},
        {"stop an upgrade", 50, Status::Upgrading, Popup::UIState::INFORMATION, &Popup::btn_UpgradeCancel,
         ePACKET_ID::GS_GUILD_BUILDING_CANCEL_REQ, "GUILD_UI_POPUP_UPGRADE_DESC_1"},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        // Every case builds the wall under the same ID, so the status and guild of the case before
        // are overwritten.
        OpenGuildBuilding(Build(Kind::Wall, c.guild, c.status), c.state);
        ASSERT_TRUE(Until([&] { return scene->IsDisplayOpened<Popup>(); }));
        step();
        const auto popup = Opened<Popup>();
        // Compares all three buttons with the expected one, so exactly one is active, or none for
        // a building of others, where the pointer is null and matches nothing.
        for (const auto button : {&Popup::btn_Upgrade, &Popup::btn_UpgradeCancel, &Popup::btn_Collection}) {
            EXPECT_EQ(((*popup).*button)->active(), button == c.button);
        }
        if (!c.button) continue;
        HasAskedNothing();
        ((*popup).*c.button)->click();
        EXPECT_EQ(Box(), c.question);
        if (*c.question) Press(Buttons().front());
        // Other requests may be sent as well, so each batch is searched for the expected one, and
        // an empty or different batch just means trying again.
        EXPECT_TRUE(Until([&] {
            for (const auto& request : server.TakeRequests()) {
                if (request.protocol == c.asked) return true;
            }
            return false;
        }));
        // The popup may be gone altogether by now, so the handle is tested before it is asked.
        EXPECT_FALSE(popup && popup->IsOpened());
    }
}

TEST_F(GuildBuildingPopup, TakesOneDonationForEachTap) {
    const ObjID tower = Build(Kind::ControlTower, 50, Status::Constructing);
    Open<GUI_GuildDonationInfoPopup>({.building = tower});
    const auto popup = Opened<GUI_GuildDonationInfoPopup>();
    const auto row = [&] { return popup->sheetAsset->GetSheetBlockHandler<GUI_GuildDonationInfoPopup::Block>(0); };
    // Takes a step before the click, so that the row reflects the last message or change. The row
    // is looked up anew for each use rather than kept.
    const auto donate = [&] {
        step();
        row()->btnDonate->click();
    };
    // The member has no contribution count yet, and that is checked before the food: the toast
    // comes although he lacks both.
    donate();
    EXPECT_EQ(Toast(), "GUILD_CONTRIBUTE_POINT_LACK");
    MyGuild::GuildMemberContainer().Modify(
        7, [](GuildMemberObj& me) { me.BuildingContributeInfo = ContributeInfo{.Count = 3}; });
    donate();
    EXPECT_NE(Box(), "") << "he has no food";
    // The message box has to go before the next tap can reach the button.
    MessageBox::RemoveAll();
    pass(1);
    Give(EnumResourcePoint::Food, 1000);
    donate();
    // Repeats the tap while the first request is unanswered. There is food for ten donations of
    // 100, so it isn't a lack of food that keeps the second request back.
    donate();
    const auto& asked = *Asked<proto::GS_GUILD_BUILDING_CONTRIBUTE_REQ>();
    EXPECT_EQ(asked.Amount(), 100);
    EXPECT_TRUE(HasAskedNothing());
    // The answer brings the building's new total. Its KIND 1 matches Resource.1 of the
    // construction costs, which gives 100 of 50,000 in the row.
    Answer(answer::GS_GUILD_BUILDING_CONTRIBUTE_ACK{
        .Building = answer::INFO_GUILD_BUILDING{.BuildingID = tower,
                                                .Level = 1,
                                                .Status = Status::Constructing,
                                                .AreaFunction = true,
                                                .Contribution = {{.KIND = 1, .Value = 100}}}});
    step();
    EXPECT_EQ(row()->lblAsset->text, "100/50,000");
    // The same tower comes back with status Active. Nothing is left to donate to, so the popup has
    // to close by itself.
    Build(Kind::ControlTower, 50);
    step();
    EXPECT_FALSE(popup && popup->IsOpened()) << "it stands";
}

}  // namespace
}  // namespace game
