/*
 * Checks how the game picks its language, switches it while labels are on the screen, refuses a
 * language that it can't load and remembers the path of its font. The fixture loads a small
 * language table; the tests then write lists, texts and fonts and drive the Language singleton.
 * Its decisions show up in LocalData, in Util::Text and in the labels. The singletons and the
 * device outlive a test, so the fixture has to put back what was changed.
 */
#include "core/events/GameEventHandler.h"
#include "data/LocalStore.h"
#include "data/TextFiles.h"
#include "data/shown/Amount.h"
#include "data/shown/CultureInfo.h"
#include "data/shown/Language.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_LANGUAGE_INFO.h"
#include "engine/Device.h"
#include "engine/Test.h"
#include "engine/Widgets.h"
#include "events/ClientEvents.h"
#include "tools/TableWriter.h"
#include "ui/controls/UIControlLocalizer.h"

namespace game {
namespace {

// FRA has 0 for live use and 1 for QA, and the tests expect it to count as not offered. The name
// ger is in lower case, yet a German device must end up with GER.
struct LanguageTest : LocalStore, TextFiles {
    LanguageTest() {
        LoadSample<COMMON_LANGUAGE_INFO>(R"(
            [TABLE]
            KIND  LANGUAGE_NAME  LANGUAGE_ENGINESYSTEM  LANGUAGE_USE_LIVE  LANGUAGE_USE_QA  TRANS_CODE  NUMGROUP_SIZE
            1     KOR            23                     1                  1                ko-KR       10000
            2     ENG            10                     1                  1                en-US       1000
            6     ger            15                     1                  1                de-DE       1000
            7     FRA            14                     0                  1                fr-FR       1000
        )");
    }
    // The language of the device, the table and the number format are global. Without this cleanup
    // a test that switched to German would leave its decimal comma to the tests after it.
    ~LanguageTest() override {
        reset();
        engine::device().language = engine::SystemLanguage::English;
        COMMON_LANGUAGE_INFO::Instance().Free();
        Util::SetCultureInfoName("");
        Util::SetCultureNumGroupSpec(0, {});
    }
};

TEST_F(LanguageTest, StartsWithWhatThePlayerChoseOrTheDeviceSpeaks) {
    using engine::SystemLanguage;
    struct Case {
        const char* name;
        SystemLanguage device;
        const char* chosen;  // null: the game has never been started
        const char* language;
    };
    // A valid choice beats the device and keeps its own spelling: kor stays kor although the table
    // says KOR. A choice that isn't offered gives way to the device's language, and if that isn't
    // offered either, the result is ENG. So FRA on a German device becomes GER, while a French
    // device without a choice gets ENG.
    const Case cases[] = {
        {"the device's", SystemLanguage::German, nullptr, "GER"},
        {"the device's isn't offered", SystemLanguage::French, nullptr, "ENG"},
        {"the device's is unknown", SystemLanguage::Basque, nullptr, "ENG"},
        {"the player's choice", SystemLanguage::German, "kor", "kor"},
        {"the choice is no longer offered", SystemLanguage::German, "FRA", "GER"},
        {"a broken choice", SystemLanguage::Korean, "?", "KOR"},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        engine::device().language = c.device;
        LocalData::InitializedLanguage = c.chosen != nullptr;
        // Without a choice ENG is stored all the same, but the flag above is false then. The first
        // case proves that it is ignored, as the German device still wins with GER.
        LocalData::Language = c.chosen ? c.chosen : "ENG";
        Language::Instance().LoadLanguage();
        EXPECT_EQ(LocalData::Language.Value(), c.language);
        EXPECT_TRUE(LocalData::InitializedLanguage);
    }

    EXPECT_EQ(COMMON_LANGUAGE_INFO::Instance().GetTABLE("2")->LANGUAGE_NAME, "ENG");
    // With no rows left the choice can't be checked against the table. It must survive that rather
    // than fall back to ENG.
    COMMON_LANGUAGE_INFO::Instance().Free();
    LocalData::Language = "GER";
    Language::Instance().LoadLanguage();
    EXPECT_EQ(Language::Instance().GetLanguageCode(), eLANGUAGE_CODE::GER) << "without a table the choice stays";
}

TEST_F(LanguageTest, ChangesAllThatIsOnTheScreen) {
    // The second file of the list is never written. Loading and switching have to work without it.
    WriteList("1\ttexts\n2\tmissing\n");
    WriteTexts("eng/texts", "HELLO\thello\n");
    WriteTexts("ger/texts", "HELLO\thallo\nCOMMON_UNITNUMBER_K\t Tsd.\n");
    Load();
    const auto add = [](const char* name, const char* key) -> Label& {
        auto& label = (new SceneObject(name))->add<Label>();
        label.object().add<UILabelLocalizer>().SetKey(key);
        return label;
    };
    Label &shown = add("shown", "HELLO"), &hidden = add("hidden", "HELLO"), &unknown = add("unknown", "UNKNOWN");
    step();
    EXPECT_EQ(shown.text, "hello");
    EXPECT_EQ(unknown.text, "UNKNOWN");
    // The object is switched off before the language changes, so its label keeps the old text
    // until it is active again.
    hidden.object().setActive(false);

    // The listener reads the label while the event is being handled. Finding hallo there proves
    // that visible labels are translated before a listener of normal priority hears of the change.
    std::string change;
    GameEventHandler::Instance().Dispatcher().AttachListener({shown,
                                                              [&](std::string_view, const EventParam& param) {
                                                                  const auto* changed = param.As<LANGUAGE_CHANGED>();
                                                                  change = changed->languageOld + " to " +
                                                                           changed->languageNew + ": " + shown.text;
                                                              }},
                                                             eEventPriority::Normal, {LANGUAGE_CHANGED::ID});
    EXPECT_TRUE(Language::Instance().SetLanguage(eLANGUAGE_CODE::GER));
    EXPECT_EQ(change, "ENG to GER: hallo");
    EXPECT_EQ(hidden.text, "hello");
    hidden.object().setActive(true);
    EXPECT_EQ(hidden.text, "hallo");
    // German groups by 1000 and writes a decimal comma, so 12345 becomes 12,3. The space before
    // the unit comes from the text itself, whose leading blank must be kept.
    EXPECT_EQ(Util::MakeAmountString(12'345), "12,3 Tsd.");
}

TEST_F(LanguageTest, KeepsTheOldOneWhenTheNewHasNoTexts) {
    LoadTexts("HELLO\thello\n");
    // KOR is in the table but has no texts yet, THA isn't in the table, and NONE is no language.
    // Each refusal must leave both the stored language and the loaded texts alone.
    for (const auto code : {eLANGUAGE_CODE::KOR, eLANGUAGE_CODE::THA, eLANGUAGE_CODE::NONE}) {
        EXPECT_FALSE(Language::Instance().SetLanguage(code));
        EXPECT_EQ(LocalData::Language.Value(), "ENG");
        EXPECT_EQ(Util::Text("HELLO"), "hello");
    }
    WriteTexts("kor/texts", "HELLO\t안녕\n");
    // Now the Korean texts exist but the list that names them is gone. The switch must fail
    // without dropping the list that is already in memory, hence the one group at the end.
    std::filesystem::remove(folder + "/qdt/language/common_textlist_info.qdt");
    EXPECT_FALSE(Language::Instance().SetLanguage(eLANGUAGE_CODE::KOR));
    EXPECT_EQ(Util::Text("HELLO"), "hello");
    EXPECT_EQ(COMMON_TEXTLIST_INFO::Instance().GetGROUP().size(), 1u);
}

TEST_F(LanguageTest, LoadsItsFontAndForgetsAMissingOne) {
    const auto load = [](const char* path) {
        Language::Instance().LoadFont(path);
        return LocalData::DefaultFontPath.Value();
    };
    // The old path shows which calls leave the setting alone. The order of the steps matters, as
    // each one starts from the path that the last one left.
    LocalData::DefaultFontPath = "font/old";
    EXPECT_EQ(load("font/new"), "font/old") << "there is no standard font that could take its letters";
    WriteResource("font/font_standard.json", R"({"kind": "Font"})");
    WriteResource("font/new.json", R"({"kind": "Font"})");
    EXPECT_EQ(load("font/new"), "font/new");
    // An empty path changes nothing, whereas a path without a font behind it clears the setting.
    EXPECT_EQ(load(""), "font/new");
    EXPECT_EQ(load("font/missing"), "");

    WriteResource("font/NotoSansCJKjp-Medium.json", R"({"kind": "Font"})");
    Language::Instance().TryLoadLanguageFontWithoutQDT();
    // The font file exists by now, so only the language of the device can make the difference: the
    // path stays empty until the device speaks Japanese.
    EXPECT_EQ(LocalData::DefaultFontPath.Value(), "");
    engine::device().language = engine::SystemLanguage::Japanese;
    Language::Instance().TryLoadLanguageFontWithoutQDT();
    EXPECT_EQ(LocalData::DefaultFontPath.Value(), "font/NotoSansCJKjp-Medium");
}

}  // namespace
}  // namespace game
