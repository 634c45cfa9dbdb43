/*
 * Checks static helpers that write times and phone numbers or copy an object from a template,
 * mostly by tables of inputs with their exact output. The copying goes through a replaceable
 * loader that the whole program shares, so the test sets it and takes it away again.
 */
#include <gtest/gtest.h>

#include "engine/Widgets.h"
#include "ui/system/GUITools.h"

namespace game {
namespace {

constexpr std::string_view kSuffixes[] = {"d", "h", "m", "s"};

TEST(GUITools, WritesTimes) {
    EXPECT_EQ(GUITools::PrintTimeFormat_xx_xx_xx(75500ms), "01:15.50");
    // The full hour is dropped: 3661.25 seconds are 61 minutes and 1.25 seconds, written as
    // 01:01.25.
    EXPECT_EQ(GUITools::PrintTimeFormat_xx_xx_xx(3661250ms), "01:01.25");
    EXPECT_EQ(GUITools::PrintTimeFormat_x_xx_xx(75500ms), "1:15.50");
    // The last digit is cut, not rounded: .59 becomes 5.
    EXPECT_EQ(GUITools::PrintTimeFormat_x_xx_x(75590ms), "1:15.5");

    struct Case {
        TimeSpan time;
        int start, count;
        bool zeros;
        const char* text;
    };
    // Units above start are folded into it (26h), leading zeros are skipped before count applies
    // unless zeros is set, and a span of zero or less gives 0s even with start 9 and count 0.
    const Case cases[] = {
        {26h + 3min + 4s, 0, 2, false, "1d 2h"},
        {26h + 3min + 4s, 1, 3, false, "26h 3m 4s"},
        {24h + 5s, 0, 4, false, "1d 0h 0m 5s"},
        {3s, 0, 2, false, "3s"},
        {3s, 0, 2, true, "0d 0h"},
        {0s, 0, 2, false, "0s"},
        {-5s, 9, 0, false, "0s"},
    };
    for (const Case& c : cases) {
        EXPECT_EQ(GUITools::PrintTimeSpanToDHMS(c.time, c.start, c.count, c.zeros, kSuffixes), c.text);
    }
    EXPECT_EQ(GUITools::PrintTimeSpanFormat(90s, 0), "1분");
    EXPECT_EQ(GUITools::PrintTimeSpanFormat(90s, -1), "");
    EXPECT_EQ(GUITools::PrintTimeSpanFormat(48h, -1), "2일");
    EXPECT_EQ(GUITools::PrintTimeSpanFormat(0s, 0), "0초");
}

TEST(GUITools, MakesObjectsOfTemplatesFromElsewhere) {
    auto& button = (new engine::SceneObject("button", &engine::templates()))->add<engine::Button>();
    GUITools::outsideLoader = [&](std::string_view path) { return path == "mine" ? &button.object() : nullptr; };
    const auto* const made = GUITools::CreateObjectFromPrefab<engine::Button>("copy", "mine");
    EXPECT_TRUE(made && made != &button && made->object().name == "copy");
    EXPECT_FALSE(GUITools::CreateObjectFromPrefab<engine::Label>("copy", "mine"));
    EXPECT_FALSE(GUITools::CreateObjectFromPrefab<engine::Button>("copy", "other"));
    // The loader refers to the local button, so it mustn't outlive this test.
    GUITools::outsideLoader = {};
}

TEST(GUITools, WritesPhoneNumbers) {
    struct Case {
        const char *typed, *written;
    };
    // Ten digits are split 3-3-4 and eleven 3-4-4, while nine or twelve stay without dashes.
    const Case cases[] = {
        {"010 1234 5678", "010-1234-5678"},
        {"011-234-5678", "011-234-5678"},
        {"02 123 4567", "021234567"},
        {"+82 10 1234 5678", "821012345678"},
        {"none", ""},
    };
    for (const Case& c : cases) EXPECT_EQ(GUITools::NormalizeToPhoneNoFrom(c.typed), c.written);
}

}  // namespace
}  // namespace game
