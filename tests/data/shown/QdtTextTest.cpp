/*
 * Checks how text files are parsed, layered and replaced. A test writes a list and the files it
 * names, registers and loads them, and then looks keys up through Util::Text, which returns the
 * key itself if there is no text. Texts built in as resources lie beneath those that the list
 * brings.
 */
#include "core/Enums.h"
#include "data/TextFiles.h"
#include "data/shown/LocalizedText.h"

namespace game {
namespace {

using QdtTextTest = TextFiles;

TEST_F(QdtTextTest, ReadsOnlyTheTableOfAFile) {
    WriteList("1\ttexts\n");
    // The section name may be in any case and lines may end in CR LF. Keys are trimmed but texts
    // are not, so B gives two with both its blanks, and a third column is ignored. A line without
    // a tab is a key with an empty text.
    Write("qdt/language/eng/texts",
          "[FIELDNAMES]\nKEY\tTEXT\n[table]\r\nA\tone {0}\r\n  B \t two \tnote\n;C\tno\n\nONLY\n[CONST]\nD\tno\n");
    Load();
    EXPECT_EQ(Util::Text(" A "), "one {0}");
    EXPECT_EQ(Util::TextFormat("A", 5), "one 5");
    // The text needs an argument and gets none, which yields an empty string instead of an error.
    EXPECT_EQ(Util::TextFormat("A"), "");
    EXPECT_EQ(Util::Text("B"), " two ");
    EXPECT_EQ(Util::Text("ONLY"), "");
    EXPECT_EQ(Util::Text("C"), "C");
    EXPECT_EQ(Util::Text("D"), "D");
}

TEST_F(QdtTextTest, LaterFilesWinAndBrokenOnesHarmNobody) {
    WriteList("1\tfirst\n2\tNone\n3\tbroken\n4\tsecond\n5\t../../secret\n");
    WriteTexts("eng/first", "A\told\nICON\tSprite; atlas ;hero");
    WriteTexts("eng/second", "A\tnew");
    WriteTexts("secret", "S\tsecret");
    Write("qdt/language/eng/broken", " [Table]\nB\tno");
    ASSERT_TRUE(COMMON_TEXTLIST_INFO::Instance().Load());
    QdtText::RegistCommonTextFiles();
    EXPECT_EQ(QdtText::CountOfTextFile(), 5);
    // One bad file makes the result false, but the others are still loaded, in the order of the
    // list: second overrides the A of first. Loading also empties the queue of registered files.
    EXPECT_FALSE(QdtText::LoadAllRegisted());
    EXPECT_EQ(QdtText::CountOfTextFile(), 0);
    EXPECT_EQ(Util::Text("A"), "new");
    EXPECT_EQ(Util::Text("S"), "S");
    const auto sprite = QdtText::GetTblTextGroup(eLANGUAGE_CODE::ENG, QdtTextGroup::Group::Common)->GetSprite("ICON");
    ASSERT_TRUE(sprite);
    EXPECT_EQ(sprite->atlasPath, "atlas");
    EXPECT_EQ(sprite->spriteName, "hero");

    WriteTexts("eng/second", "A\tnewest");
    // Reload reads the files again although the queue is empty by now.
    QdtText::Reload();
    EXPECT_EQ(Util::Text("A"), "newest");
}

TEST_F(QdtTextTest, FallsBackToTheTextsThatAreBuiltIn) {
    WriteResource("qdt/language/eng/text_fixed", "[Table]\nA\tfixed\nB\tfixed");
    WriteResource("qdt/language/eng/text_error_msg", "[Table]\nERROR\tfixed");
    auto& runner = (new engine::SceneObject("runner"))->add<engine::Component>();
    QdtText::RegistFixedTextFiles();
    // The load is a coroutine, so it needs a component to run it.
    runner.run(QdtText::LoadAllRegistedAsync());
    EXPECT_EQ(QdtText::CompletedCount(), 2);
    EXPECT_EQ(Util::Text("A"), "fixed");

    WriteList("1\ttexts\n");
    WriteTexts("eng/texts", "A\tpatched\nB\t");
    Load();
    EXPECT_EQ(Util::Text("A"), "patched");
    // An empty text in the patch hides the built-in one from Util::Text, while GetText passes over
    // it and finds fixed.
    EXPECT_EQ(Util::Text("B"), "");
    EXPECT_EQ(QdtText::GetText(QdtTextGroup::Group::Common, "B"), "fixed");
    EXPECT_EQ(Util::Text("ERROR"), "fixed");
}

TEST_F(QdtTextTest, FollowsTheSwitchedLanguageUntilReset) {
    WriteList("1\ttexts\n");
    WriteTexts("eng/texts", "A\thello");
    WriteTexts("kor/texts", "A\t안녕");
    Load();
    EXPECT_TRUE(QdtText::LoadAllMixed(eLANGUAGE_CODE::KOR));
    EXPECT_EQ(Util::Text("A"), "안녕");
    // Reset drops the texts as well as the language, so A is just a key again.
    QdtText::Reset();
    EXPECT_EQ(QdtText::LastLanguageCode(), eLANGUAGE_CODE::ENG);
    EXPECT_EQ(Util::Text("A"), "A");
}

}  // namespace
}  // namespace game
