/*
 * Loads texts from small files and looks them up by key. A list file names the text files,
 * RegistCommonTextFiles queues them, and LoadAllRegisted reads them from the folder of the current
 * language. The loaded texts are static, so the fixture resets them before and after each test.
 */
#include "DataFolder.h"
#include "core/Enums.h"
#include "data/LocalizedText.h"
#include "data/QdtText.h"

namespace game {
namespace {

struct QdtTextTest : DataFolder {
    QdtTextTest() { QdtText::Reset(); }
    ~QdtTextTest() override { QdtText::Reset(); }

    void WriteTexts(const std::string& file, const std::string& rows) {
        Write("qdt/language/" + file, "[Table]\n" + rows);
    }
    void WriteList(const std::string& files) {
        Write("qdt/language/common_textlist_info.qdt", "[TABLE]\n[GROUP]\n" + files);
    }
    void Load() {
        QdtText::RegistCommonTextFiles();
        QdtText::LoadAllRegisted();
    }
};

TEST_F(QdtTextTest, ReadsOnlyTheTableOfAFile) {
    WriteList("1\ttexts\n");
    // The section name matches in any letter case, and [CONST] ends the table. Keys are trimmed
    // but texts are not, a third column is ignored, and a row that starts with a semicolon is a
    // comment.
    Write("qdt/language/eng/texts",
          "[FIELDNAMES]\nKEY\tTEXT\n[table]\r\nA\tone {0}\r\n  B \t two \tnote\n;C\tno\n\nONLY\n[CONST]\nD\tno\n");
    Load();
    EXPECT_EQ(Util::Text(" A "), "one {0}");
    EXPECT_EQ(Util::TextFormat("A", 5), "one 5");
    // A missing argument gives an empty text, not one with {0} left in it.
    EXPECT_EQ(Util::TextFormat("A"), "");
    EXPECT_EQ(Util::Text("B"), " two ");
    EXPECT_EQ(Util::Text("ONLY"), "");
    // An unknown key answers with itself, unlike ONLY, a known key without text.
    EXPECT_EQ(Util::Text("C"), "C");
    EXPECT_EQ(Util::Text("D"), "D");
}

TEST_F(QdtTextTest, LaterFilesWinAndBrokenOnesHarmNobody) {
    WriteList("1\tfirst\n1\tNone\n1\tbroken\n2\tsecond\n2\t../../secret\n");
    WriteTexts("eng/first", "A\told\nICON\tSprite; atlas ;hero");
    WriteTexts("eng/second", "A\tnew");
    WriteTexts("secret", "S\tsecret");
    Write("qdt/language/eng/broken", " [Table]\nB\tno");
    QdtText::RegistCommonTextFiles();
    // Each row of the list is queued unchecked, even None; a file that cannot be read shows up
    // when loading.
    EXPECT_EQ(QdtText::CountOfTextFile(), 5);
    EXPECT_FALSE(QdtText::LoadAllRegisted());
    // Loading empties the queue, also when some files failed.
    EXPECT_EQ(QdtText::CountOfTextFile(), 0);
    EXPECT_EQ(Util::Text("A"), "new");
    EXPECT_EQ(Util::Text("S"), "S");
    const auto sprite = QdtText::GetTblTextGroup(eLANGUAGE_CODE::ENG, QdtTextGroup::Group::Common)->GetSprite("ICON");
    ASSERT_TRUE(sprite);
    EXPECT_EQ(sprite->atlasPath, "atlas");
    EXPECT_EQ(sprite->spriteName, "hero");

    WriteTexts("eng/second", "A\tnewest");
    // Reads the same files again, although the queue is empty by now.
    QdtText::Reload();
    EXPECT_EQ(Util::Text("A"), "newest");
}

TEST_F(QdtTextTest, FollowsTheSwitchedLanguageUntilReset) {
    WriteList("1\ttexts\n");
    WriteTexts("eng/texts", "A\thello");
    WriteTexts("kor/texts", "A\t안녕");
    Load();
    // Takes the files of the same list from the kor folder.
    EXPECT_TRUE(QdtText::LoadAllMixed(eLANGUAGE_CODE::KOR));
    EXPECT_EQ(Util::Text("A"), "안녕");
    QdtText::Reset();
    EXPECT_EQ(QdtText::LastLanguageCode(), eLANGUAGE_CODE::ENG);
    EXPECT_EQ(Util::Text("A"), "A");
}

}  // namespace
}  // namespace game
