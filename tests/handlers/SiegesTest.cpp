/*
 * Checks which toasts players see when a siege or a fight against guild invaders moves on.
 * GuildNews loads short texts and small tables and puts the player into guild 50, so that messages
 * can speak of his own guild or of a foreign one, 60. Told clears the old toasts, passes a message
 * to its handler and returns the text that appears, which is empty when there is none.
 */
#include "core/Enums.h"
#include "data/TextFiles.h"
#include "data/tables/COMMON_GUILD_INVADER_EVENT_INFO.h"
#include "data/tables/COMMON_SIEGE_INFO.h"
#include "events/jobs/SubSequentJobManager.h"
#include "model/guild/GuildPlayer.h"
#include "net/IPACKET_ERROR.h"
#include "net/answer/GS_FIELD.h"
#include "tools/TableWriter.h"
#include "ui/MessageFixture.h"

namespace game {
namespace {

// Texts that tell players about sieges and invaders.
struct GuildNews : TextFiles, MessagePlace {
    GuildNews() {
        LoadTexts(
            "ROMA\tRoma\nTOWN\tTown\nGATE\tthe gate\n"
            "COMMON_OCCUPATION_FIRST_COLD_GAME_NOTICE\t{0}, {1}: all for {2}\n"
            "COMMON_UI_OCCUPATION_END\t{0} falls to {1}\n"
            "COMMON_OCCUPATION_FIRST_OCCP_POINT_NOTICE\t{0} first in {1}: {2}\n"
            "CITY_OWNER_CHANGE_NOTICE\t{0} takes {1}\n"
            "COMMON_UI_OCCUPATION_TOWER_OCCUP_NOTICE_OWN_GUILD\tours\n"
            "COMMON_UI_OCCUPATION_TOWER_OCCUP_NOTICE\t{0} holds {1}\n"
            "GUILD_RAID_START_TOAST_DESC\traid\nCOMMON_MESSAGE_NPCDEFENCE_START_2\tdefend\n"
            "COMMON_MESSAGE_NPCDEFENCE_END\tover\n"
            "COMMON_MESSAGE_NPCDEFENCE_RESULT_1\twon {0}\n"
            "COMMON_MESSAGE_NPCDEFENCE_RESULT_2\tlost {0}\n"
            "COMMON_MESSAGE_NPCDEFENCE_RESULT_DEFEAT\t{0} fell\n"
            "E_GUILD_INVADER_EVENT_START_MEMBER_REQUIREMENTS_NUM\t{1} of level {0}\n");
        LoadSample<COMMON_SIEGE_INFO>(R"(
            [CONST]
            OCCUPATION_POINT_FIRST_OCCUPY  30
            [TABLE]
            KIND  Grade  NameKey
            3     1      ROMA
            [CITYGRADE]
            KIND  NameKey
            1     TOWN
            [TOWER]
            KIND  NameKey
            4     GATE)");
        // Round kind 30 is shown to players as rank 4, which is why the results below read "won 4"
        // and not "won 30".
        LoadSample<COMMON_GUILD_INVADER_EVENT_INFO>("[RANK]\nKIND  UIRank\n30    4");
        JoinGuild(50, {Member(7, Rank::R4), Member(8, Rank::R1)});
    }
    template <class Message>
    std::string Told(const Message& message) {
        // Without this, a message that shows nothing would seem to repeat the toast of the one
        // before it.
        ToastMessage::RemoveAll();
        Receive(message);
        return Toast();
    }
};

// The tower's kind, 4, leads to the text "the gate" through the TOWER table. City messages use
// only the guild from this record and take the city from CityKind.
answer::INFO_SEIZE_INFO By(int guild) {
    return {.GameObjID = ObjID(EnumCategory::CityTower, 4),
            .GuildID = Guild(guild),
            .GuildNick = "AB",
            .GuildName = "Lions"};
}

TEST_F(GuildNews, TellWhoTakesCitiesAndTowers) {
    using Siege = answer::GS_FIELD_CITY_SIEGEWAR_INFO_NFY;
    // City 3 has grade 1, so its name is put together from the grade's text, Town, and its own,
    // Roma. A zero-width space stands before the guild's nick and has to be in the expected text
    // too.
    EXPECT_EQ(Told(Siege{.CityKind = 3, .SeizeInfo = By(60), .CalledWin = true}),
              "Town, Roma: all for [\u200BAB]Lions");
    EXPECT_EQ(Told(Siege{.CityKind = 3, .SeizeInfo = By(60)}), "Town Roma falls to [\u200BAB]Lions");
    EXPECT_EQ(Told(Siege{.CityKind = 99, .SeizeInfo = By(60)}), "") << "no such city";
    EXPECT_EQ(Told(Siege{.CityKind = 3, .SeizeInfo = By(50)}), "") << "a window tells of the own guild's";

    using City = answer::GS_FIELD_CITY_SIEGEWAR_OCCUPATION_CITY_NFY;
    // The 30 points come from OCCUPATION_POINT_FIRST_OCCUPY in the siege table, not from the
    // message.
    EXPECT_EQ(Told(City{.CityKind = 3, .OccupyInfo = By(50), .FirstSeize = true}),
              "[\u200BAB]Lions first in Town Roma: 30");
    EXPECT_EQ(Told(City{.CityKind = 3, .OccupyInfo = By(50)}), "[\u200BAB]Lions takes Town Roma");

    using Tower = answer::GS_FIELD_CITY_SIEGEWAR_OCCUPATION_TOWER_NFY;
    // The own guild's tower is announced to its members except to the leader who took it, player
    // 7; another guild's tower is announced by name.
    EXPECT_EQ(Told(Tower{.LeaderID = Player(8), .OccupyInfo = By(50)}), "ours");
    EXPECT_EQ(Told(Tower{.LeaderID = Player(7), .OccupyInfo = By(50)}), "") << "he chooses what it does";
    EXPECT_EQ(Told(Tower{.LeaderID = Player(9), .OccupyInfo = By(60)}), "[\u200BAB]Lions holds the gate");
}

TEST_F(GuildNews, TellHowTheFightAgainstInvadersGoes) {
    using Kind = EnumGuildInvaderEventKind;
    const struct {
        Kind kind;
        int notice, result, toasts;
        const char* text;  // of the first toast; empty for an announcement, whose look isn't among the files here
    } cases[] = {
        {Kind::Raid, 1, 0, 1, ""},        {Kind::Raid, 3, 1, 0, ""},           {Kind::Defense, 1, 0, 1, ""},
        {Kind::Defense, 2, 0, 1, "over"}, {Kind::Defense, 3, 1, 1, "won 4"},   {Kind::Defense, 3, 2, 1, "lost 4"},
        {Kind::Defense, 3, 3, 0, ""},     {Kind::Defense, 4, 0, 1, "P8 fell"}, {Kind::Defense, 5, 0, 2, "over"},
        {Kind::Defense, 6, 0, 0, ""},     {Kind::None, 1, 0, 0, ""},
    };
    for (const auto& c : cases) {
        // The kind of event isn't a field of the message but the kind part of its content id, from
        // which the handler has to read it.
        const auto id = static_cast<std::int64_t>(ObjID::MakeContentID(EnumCategory::Guild, c.kind));
        ToastMessage::RemoveAll();
        Receive(answer::GS_GUILD_INVADER_EVENT_ROUND_RESULT_NFY{
            .NoticeType = c.notice, .EventID = id, .RoundKIND = 30, .RoundResult = c.result, .UserID = 8});
        // The difference of the pointers is the index of the case, so a failure tells which row it
        // was.
        EXPECT_EQ(ToastMessage::Count(), c.toasts) << &c - cases;
        EXPECT_EQ(Toast(), c.text) << &c - cases;
    }

    // The refusal brings its numbers as JSON. The text takes the level as {0} and the count as
    // {1}, hence "10 of level 15".
    const IPACKET_ERROR tooFew{.code = 18212, .desc = R"({"Count":10,"LV":15})"};
    ToastMessage::RemoveAll();
    OnRecvHandle::Find(ePACKET_ID::GS_GUILD_INVADER_EVENT_START_ACK)(nullptr, &tooFew);
    EXPECT_EQ(Toast(), "10 of level 15");
}

}  // namespace
}  // namespace game
