/*
 * Takes NDataReader through its whole path: text is cut into sections, subsections and rows, and
 * cells or key=value lines are then converted to typed values. The fixture keeps one reader that
 * is loaded again for each text, and a new load replaces what the last one held. Lookups that find
 * nothing answer in different ways, with a default, an empty optional or an exception, and the
 * tests pin down which.
 */
#include "core/Enums.h"
#include "data/DataFolder.h"
#include "data/loading/NEncrypt.h"
#include "data/settings/NDataReader.h"

namespace game {
namespace {

struct NDataReaderTest : DataFolder {
    NDataReader reader;

    // One string shows the number, order and borders of the rows at once; a line feed within a
    // cell stays visible because rows end with a bar.
    std::string Lines(std::string_view section) const {  // joined with "|"
        std::string lines;
        for (const NDataRow& row : reader[section]) lines.append(row.ToDataString()).append("|");
        return lines;
    }
};

TEST_F(NDataReaderTest, SplitsTextIntoSectionsOfRows) {
    struct Case {
        const char *name, *text, *table;
    };
    // Lines that begin with #, ; or // are skipped, also #a behind a quote, and so are blank lines
    // and the <part> marker. A single slash, a quote before other text and a leading tab are data.
    // A header without its closing bracket opens no section, and of two sections with one name the
    // first is found.
    const Case cases[] = {
        {"CR LF, a lone LF belongs to its cell", "x\r\n[Table]\r\na\nb\r\nc\r\n[Other]\r\nd", "a\nb|c|"},
        {"LF", "x\n[Table]\na\nb\n[Other]\nd\n", "a|b|"},
        {"letter case, blanks and a note at the header", "  [TABLE]  ; note\na", "a|"},
        {"comments and blanks", "[Table]\n#a\n;a\n//a\n\"#a\n\n   \n\t\t\n<part>\n/a\n\"a\n\tb", "/a|\"a|\tb|"},
        {"the first of a name", "[Table]\na\n[Table]\nb", "a|"},
        {"a header that never ends", "[Table\na\n[Table]\nb", "b|"},
        {"no such section", "[Tables]\na", ""},
        {"nothing", "", ""},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        ASSERT_TRUE(reader.LoadFrom(c.text));
        EXPECT_EQ(Lines("Table"), c.table);
        // Neither letter case nor the brackets matter when a section is looked up.
        EXPECT_EQ(Lines("[table]"), c.table);
    }
    ASSERT_TRUE(reader.LoadFrom("x\n[A]\n[B]\ny"));
    // Rows before the first header belong to the section with the empty name.
    EXPECT_EQ(Lines(""), "x|");
    // A section without rows still exists, unlike one that was never named.
    EXPECT_TRUE(reader["A"]);
    EXPECT_FALSE(reader["C"]);
    // The nameless section is not counted here, so index 1 is B. Its last row gets a line feed
    // even though the text had none.
    EXPECT_EQ(reader.Sections().at(1).SectionString(), "y\n");
}

TEST_F(NDataReaderTest, KnowsPartsOfSections) {
    reader.ColumnSeparator = ',';
    ASSERT_TRUE(reader.LoadFrom("[A]\nx,y\n<one>\na\nb\n<two>\nc\n[B]\n<three>\nd"));
    // Rows of subsections also count as rows of their section, but the marker lines do not. The
    // row x,y stands before the first marker and is in no subsection.
    EXPECT_EQ(Lines("A"), "x,y|a|b|c|");
    EXPECT_EQ(reader["A"].begin()->GetColumn(1), "y");
    const auto parts = reader.SubSections("A");
    ASSERT_EQ(parts.size(), 2u);
    EXPECT_EQ(parts[0].SectionName(), "one");
    EXPECT_EQ(parts[0].SectionString(), "a\nb\n");
    EXPECT_EQ(reader.SubSections("B").size(), 1u);
    EXPECT_TRUE(reader.SubSections("C").empty());
    EXPECT_EQ(reader.Sections().size(), 2u);
}

TEST_F(NDataReaderTest, ReadsDates) {
    const auto day = std::chrono::sys_days(std::chrono::year(2021) / 3 / 5);
    // Dates that the calendar lacks are refused. The month 259 must be checked before it is
    // narrowed to a byte, where 259 - 256 = 3 would pass as March.
    const std::pair<const char*, std::optional<DateTime>> cases[] = {
        {"2021-03-05 10:30:00", day + 10h + 30min},
        {" 03/05/2021 10:30:07 ", day + 10h + 30min + 7s},
        {"2021/3/5", day},
        {"2021-02-30", {}},
        {"2021-259-05", {}},
        {"2021-03-05 24:00:00", {}},
        {"soon", {}},
        {"", {}},
    };
    for (const auto& [text, date] : cases) EXPECT_EQ(ParseData<DateTime>(text), date) << text;
}

TEST_F(NDataReaderTest, ReadsColumns) {
    ASSERT_TRUE(reader.LoadFrom("1\t  \"abc\"  \t\"\"\t-3\ttrue\tx{\\r\\n}y{\\t}z\t7 ~ 3\t(255, 0,255)\tHero\t \"x\""));
    const NDataRow& row = *reader[""].begin();
    EXPECT_EQ(row.ColumnCount(), 10);
    EXPECT_EQ(row.GetColumn(1), "abc");
    EXPECT_EQ(row.GetColumn(2), "\"\"");
    EXPECT_EQ(row.GetColumn(9), " \"x\"");  // the last column keeps its spaces and quotes
    // Past the last column the text is (null), while a typed read gives an empty optional.
    EXPECT_EQ(row.GetColumn(10), "(null)");
    EXPECT_EQ(row.GetText(5), "x\r\ny\tz");
    EXPECT_EQ(row.GetColumn<int>(3), -3);
    EXPECT_EQ(row.GetColumn<unsigned>(3), std::nullopt);
    EXPECT_EQ(row.GetColumn<int>(10), std::nullopt);
    EXPECT_EQ(row.GetColumn<int>(-1), std::nullopt);
    EXPECT_EQ(row.GetColumn<bool>(4), true);
    // The limits are put in order, so 7 ~ 3 becomes 3 to 7.
    EXPECT_EQ(row.GetColumn<NRange>(6), (NRange{3, 7}));
    // Colour parts are divided by 255, and with three numbers alpha stays 0. Vec3 takes the same
    // numbers undivided, and Vec2 refuses them because there are three.
    EXPECT_EQ(row.GetColumn<engine::Color>(7), (engine::Color{1, 0, 1, 0}));
    EXPECT_EQ(row.GetColumn<engine::Vec3>(7), engine::Vec3(255, 0, 255));
    EXPECT_EQ(row.GetColumn<engine::Vec2>(7), std::nullopt);
    EXPECT_EQ(row.GetEnum<EnumCategory>(8), EnumCategory::Hero);
    // The text 1 is no enumerator's name, so the default value comes back.
    EXPECT_EQ(row.GetEnum<EnumCategory>(0), EnumCategory());

    const int first = row[0];
    EXPECT_EQ(first, 1);
    // The conversion from row[i] throws on a bad cell, where GetColumn<T> returns an empty
    // optional.
    EXPECT_THROW((void)static_cast<int>(row[1]), std::invalid_argument);
}

TEST_F(NDataReaderTest, FindsKeysExactlyAndElseByTheirBeginning) {
    ASSERT_TRUE(
        reader.LoadFrom("[Server]\nportal = 1\nPort= 2 \nhostName=a=b\nopen=TRUE\nshut=0\nodd=yes\n[Other]\nx=1"));
    const NDataSection server = reader["Server"];
    // portal comes first and begins with port, yet the exact name wins, whatever its letter case.
    // The beginning counts only when no name matches fully, as with host and hostName.
    EXPECT_EQ(server.ReadKeyData<int>("port"), 2);
    // Only the first equals sign parts key and value.
    EXPECT_EQ(server["host"].str, "a=b");
    EXPECT_EQ(server.ReadKeyData<int>("host"), 0);
    EXPECT_TRUE(server.ReadKeyData<bool>("open"));
    EXPECT_FALSE(server.ReadKeyData<bool>("shut"));
    EXPECT_FALSE(server.ReadKeyData<bool>("odd"));
    // The key x exists in [Other], but a lookup stays within its section and so returns the
    // default.
    EXPECT_EQ(server.ReadKeyDataNoException<int>("x", 5), 5);
    EXPECT_EQ(server.KeyData().size(), 6u);
    try {
        server["x"];
        FAIL();
    } catch (const NoKeyDataException& missing) {
        EXPECT_STREQ(missing.what(),
                     "NoKeyDataException: FileName : [DownloadString], SectionName : Server, KeyName : x");
    }
}

TEST_F(NDataReaderTest, NamesColumnsAndTellsEqualNamesApart) {
    EXPECT_FALSE(reader.ReadFieldNames());
    ASSERT_TRUE(reader.LoadFrom("[FiledNames]\nid\tName\tid\tID\n[Table]\n1\ta\t2\t3"));
    EXPECT_TRUE(reader.ReadFieldNames());
    EXPECT_EQ(reader.GetFieldIndex("NAME"), 1);
    // Equal names are numbered without regard to letter case: id, id1, id2. The column ID is
    // therefore id2, at index 3.
    EXPECT_EQ(reader.GetFieldIndex("id2"), 3);
    EXPECT_EQ(reader.GetFieldIndex("id3"), -1);
    EXPECT_EQ(reader.GetFieldName(2), "id1");
    EXPECT_EQ(reader.GetFieldName(4), "");
}

TEST_F(NDataReaderTest, ReadsFilesAndForgetsThemWhenTheNextFails) {
    // The file is written encrypted and loaded without any further setting, so the reader
    // recognises such content itself.
    Write("state.txt", *NEncrypt::Encrypt("[Local]\r\nversion=3\nlevel=1", NEncrypt::enc_type::ENC_DEFAULT));
    ASSERT_TRUE(reader.Load(folder + "/state.txt"));
    EXPECT_EQ(reader["local"].ReadKeyData<int>("level"), 1);
    // Only the name is encrypted here, the content is plain. Level 2 tells this file from
    // state.txt, which holds 1.
    Write("594596616fa05c630b5e22bd15a6c4c3", "[Local]\nlevel=2");
    reader.UseFileNameEncryption = true;
    ASSERT_TRUE(reader.Load(folder + "/State.txt"));
    EXPECT_EQ(reader["local"].ReadKeyData<int>("level"), 2);
    EXPECT_FALSE(reader.Load(folder + "/none.txt"));
    // A failed load also drops the old content, so stale values cannot pass for the file just
    // asked for.
    EXPECT_FALSE(reader["local"]);
}

}  // namespace
}  // namespace game
