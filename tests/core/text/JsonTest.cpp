/*
 * Checks JSON from three sides: loose access to parsed values, records written and read through
 * their member lists, and the same records as MessagePack. The records below serve all of these
 * tests. As JSON their members go by name, but as MessagePack they go by position, so the order in
 * the lists is part of the format. Bad input must give a failed result, and the list reader must
 * also log it.
 */
#include <gtest/gtest.h>

#include <map>

#include "core/Enums.h"
#include "core/text/Json.h"
#include "core/text/JsonRecord.h"
#include "engine/Log.h"

namespace game {
namespace {

// Members that are missing or null keep the defaults given here, which the tests tell apart by
// "untitled".
struct Banner {
    std::int64_t ID = 0;
    std::string Title = "untitled";
    JSON_RECORD(ID, Title)
    bool operator==(const Banner&) const = default;
};
struct Answer {
    int ResultCode = -1;
    EnumCategory Category{};
    JSON_RECORD(ResultCode, Category)
    bool operator==(const Answer&) const = default;
};
// The members of the base come first, so as MessagePack the banners are the third element.
struct BannerAnswer : Answer {
    std::vector<Banner> Banners;
    std::map<int, bool> Seen;
    DateTime EndTime;
    JSON_RECORD_AFTER(Answer, Banners, Seen, EndTime)
    bool operator==(const BannerAnswer&) const = default;
};

TEST(Json, ReadsWhatWebServersMean) {
    const Result<Json> json = Json::Parse(R"({"id": "12", "on": 1, "big": 18446744073709551615, "half": 0.5,
                                             "deep": {"list": [1, "x"]}, "id": 13, "text": "\u00e9\ud83d\ude00"})");
    ASSERT_TRUE(json);
    // The name appears twice and the later value counts.
    EXPECT_EQ(json->At("id").As<int>(), 13);
    EXPECT_EQ(json->At("on").As<bool>(), true);
    EXPECT_EQ(json->At("big").As<std::uint64_t>(), 18446744073709551615u);
    // To gives nothing when the value doesn't fit, be it too large or a fraction, where a cast
    // would change it silently.
    EXPECT_EQ(json->At("big").To<std::int64_t>(), std::nullopt);
    EXPECT_EQ(json->At("half").To<int>(), std::nullopt);
    EXPECT_EQ(json->At("deep").At("list").At(1).As<std::string>(), "x");
    // A missing member can be asked further without a check, and As ends with the zero value of
    // its type.
    EXPECT_EQ(json->At("deep").At("none").At(7).As<int>(), 0);
    EXPECT_EQ(json->At("text").As<std::string>(), "é😀");
}

TEST(Json, RefusesBrokenAndBottomlessTexts) {
    for (const std::string& text : {std::string(), std::string("{\"a\":"), std::string("[1] x"),
                                    std::string("\"secret"), std::string(1'000'000, '[')}) {
        const auto json = Json::Parse(text);
        EXPECT_FALSE(json);
        // The reason may end up in a log, so it must not quote the text that was read.
        EXPECT_EQ(json.Why().find("secret"), std::string::npos);
    }
}

TEST(JsonRecord, ComesBackAsItWasWritten) {
    BannerAnswer answer;
    answer.ResultCode = 3;
    answer.Category = EnumCategory::Hero;
    answer.Banners = {{.ID = 1'234'567'890'123'456'789, .Title = "한 \"글\""}, {}};
    // The keys become names in the text, in the order of the numbers, so -7 comes before 5.
    answer.Seen = {{5, true}, {-7, false}};
    answer.EndTime = FromUnixMS(1'772'442'300'500);
    const std::string text = Util::ObjectToJson(answer);
    EXPECT_EQ(text,
              R"({"ResultCode":3,"Category":"Hero","Banners":[{"ID":1234567890123456789,"Title":"한 \"글\""},)"
              R"({"ID":0,"Title":"untitled"}],"Seen":{"-7":false,"5":true},"EndTime":"2026-03-02T09:05:00.500Z"})");
    EXPECT_EQ(Util::JsonToObject<BannerAnswer>(text), answer);
}

TEST(JsonRecord, UndoesQuotesOnlyWhenNeeded) {
    struct Case {
        const char* name;
        std::string_view text;
        std::vector<Banner> banners;
        bool logs;
    };
    // Doubled quotes and objects wrapped in quotes are undone, but braces inside an ordinary text
    // must stay. A single character counts as empty and is not logged, unlike text that can't be
    // read.
    const Case cases[] = {
        {"plain, with an empty text", R"([{"ID":1,"Title":""}])", {{1, ""}}, false},
        {"braces in a text", R"([{"ID":1,"Title":"[new] {0}"}])", {{1, "[new] {0}"}}, false},
        {"a spreadsheet's cell", R"("[{""ID"":1,""Title"":""a""}]")", {{1, "a"}}, false},
        {"an object within a text", R"(["{"ID":1,"Title":""}"])", {{1, ""}}, false},
        {"unknown and missing members", R"([{"Other":[],"Title":null}])", {{}}, false},
        {"one character", "[", {}, false},
        {"broken", R"([{"ID":])", {}, true},
        {"a member of another type", R"([{"ID":{}}])", {}, true},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        // Empties the log, so that entries of an earlier case are not counted.
        engine::takeLog();
        EXPECT_EQ(Util::JsonToObjectList<Banner>(c.text), c.banners);
        EXPECT_EQ(engine::takeLog().size(), c.logs ? 1 : 0);
    }
}

TEST(JsonRecord, ReadsTimesOfEveryServer) {
    struct Case {
        const char* text;
        std::optional<std::int64_t> milliseconds;
    };
    // A time without a zone is taken as UTC: one day and one second are 86,401,000 ms. An offset
    // is subtracted, so 09:00 at +09:00 is the start of the epoch, and digits beyond the
    // milliseconds are cut off.
    const Case cases[] = {
        {"1970-01-02T00:00:01", 86'401'000},
        {"1970-01-01T09:00:00.1234567+09:00", 123},
        {"1969-12-31T23:59:59.5Z", -500},
        {"1970-02-30T00:00:00Z", {}},
        {"1970-01-01", {}},
        {"1970-01-01T00:00:5", {}},
        {"1970-01-01T00:00:00 soon", {}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.text);
        const auto time = ReadJsonTime(c.text);
        EXPECT_EQ(time ? std::optional(ToUnixMS(*time)) : std::nullopt, c.milliseconds);
    }
}

// Also guards the order of the members: a new one between two others would silently break every answer.
TEST(JsonRecord, TravelsAsMessagePack) {
    using namespace std::string_literals;
    BannerAnswer sent;
    sent.ResultCode = 5;
    sent.Category = EnumCategory::Monster;
    sent.Banners = {{1, "x"}};
    // An array of five begins with the code 5 and the category as the number 2, not by its name.
    // Then come a list of one banner, itself an array of two, with the ID 1 and a text of one
    // letter.
    EXPECT_TRUE(ToNumberedJson(sent).WriteMessagePack().starts_with("\x95\x05\x02\x91\x92\x01\xA1x"));

    // Answers with one member too many, one left out, and a date of each length.
    struct Case {
        const char* name;
        std::string date;
        const char* time;
    };
    // The 8 byte form holds the nanoseconds in its upper 30 bits: 0x77359400 divided by 4 is
    // 500,000,000, half a second. The 12 byte form has signed seconds, here -1.
    const Case cases[] = {
        {"4 bytes", "\xD6\xFF\x69\x00\x00\x00"s, "2025-10-27T23:28:00.000Z"},
        {"8 bytes", "\xD7\xFF\x77\x35\x94\x00\x69\x00\x00\x00"s, "2025-10-27T23:28:00.500Z"},
        {"12 bytes", "\xC7\x0C\xFF\0\0\0\0\xFF\xFF\xFF\xFF\xFF\xFF\xFF\xFF"s, "1969-12-31T23:59:59.000Z"},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        // Six elements are announced for five members. The first nil is the title of the banner
        // and the second stands for Seen, while the final 1 is the extra element that must be
        // ignored.
        const auto json = Json::ParseMessagePack("\x96\x07\x02\x91\x92\x09\xC0\xC0" + c.date + "\x01");
        ASSERT_TRUE(json) << json.Why();
        BannerAnswer answer;
        const auto read = ReadJson(*json, answer);
        ASSERT_TRUE(read) << read.Why();
        EXPECT_EQ(answer.ResultCode, 7);
        EXPECT_EQ(answer.Banners, (std::vector<Banner>{{9, "untitled"}}));
        EXPECT_EQ(WriteJsonTime(answer.EndTime), c.time);
    }
    // The first announces seven elements and holds two, the second nests too deeply, and the third
    // has an extension type other than the -1 of timestamps.
    for (const std::string& bad : {"\x97\x00\x07"s, std::string(100000, '\x91'), "\xD6\x05\x69\x00\x00\x00"s}) {
        EXPECT_FALSE(Json::ParseMessagePack(bad));
    }
}

}  // namespace
}  // namespace game
