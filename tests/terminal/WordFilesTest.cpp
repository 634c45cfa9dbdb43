/*
 * Checks files that pair English texts with German ones. The shared instance must be free of
 * faults, while a small set written to the fixture's folder must report just its broken lines and
 * still answer look-ups from the good ones.
 */
#include "data/DataFolder.h"
#include "terminal/words/WordFiles.h"

namespace game {
namespace {

TEST(WordFiles, AreWhole) {
    for (const std::string& fault : WordFiles::Instance().Faults()) ADD_FAILURE() << fault;
}

struct WordFilesOfItsOwn : DataFolder {};
TEST_F(WordFilesOfItsOwn, NameBrokenLines) {
    Write("guild.txt",
          "# Windows\n"
          "GUI_Guild: Your guild = Deine Gilde\n"
          "GUI_Guild.btn_Back:\n"
          ".btn_Back: Back = Zurück\n"
          "GUI_Guild Members = Mitglieder\n"
          "GUI_Guild.btn_Join: Join\n"
          "GUI_Guild.btn_Give: Give {0} = Gib {1}\n"
          "GUI_Guild.btn_Exit: Back = Heraus\n"
          ".btn_Back: Back = Zurück\n");
    Write("sentences.txt", "Note: {0} is back = Hinweis: {0} ist zurück\n");
    const WordFiles words(folder);
    EXPECT_EQ(words.OfThing("GUI_Guild", ""), "Your guild");
    // A key with nothing after its colon gives an empty text, while an unknown key such as
    // btn_Edit gives nullopt.
    EXPECT_EQ(words.OfThing("GUI_Guild", "btn_Back"), "");
    EXPECT_EQ(words.OfThing("", "btn_Back"), "Back");
    EXPECT_EQ(words.OfThing("GUI_Guild", "btn_Edit"), std::nullopt);
    EXPECT_EQ(words.German("Back"), "Zurück");
    EXPECT_EQ(words.German("Note: {0} is back"), "Hinweis: {0} ist zurück");
    EXPECT_EQ(words.German("Give {0}"), "") << "a number would be missing";
    ASSERT_EQ(words.Faults().size(), 5u);
    for (std::size_t i = 0; i < words.Faults().size(); ++i) {
        const std::string place = "guild.txt:" + std::to_string(5 + i) + ": ";
        EXPECT_NE(words.Faults()[i].find(place), std::string::npos) << words.Faults()[i];
    }
}
TEST_F(WordFilesOfItsOwn, AreMissed) {
    EXPECT_EQ(WordFiles(folder).Faults().size(), 1u);
}

}  // namespace
}  // namespace game
