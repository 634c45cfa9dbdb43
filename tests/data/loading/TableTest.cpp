/*
 * Takes the generated tables through their loads, from text, from binary files, from damaged bytes
 * and from samples, and checks the rows, the look-ups and the log. The usual path is to fill a
 * table from text, write it with the table writer, read the bytes back and compare. The engine's
 * log and the table instances are shared between tests, so takeLog is called before a step to drop
 * old lines and after it to collect the new ones.
 */
#include <flatbuffers/flatbuffers.h>
#include <gtest/gtest.h>

#include <algorithm>
#include <cstring>
#include <thread>

#include "core/EnumNames.h"
#include "core/system/File.h"
#include "data/loading/Loader.h"
#include "data/loading/TableData.h"
#include "data/loading/TblSingleton.h"
#include "data/loading/ThreadJobManager.h"
#include "data/tables/CLIENT_SOUND_INFO.h"
#include "data/tables/CLIENT_TEXTURE_INFO.h"
#include "data/tables/CLIENT_ZQ_FUNNEL_INFO.h"
#include "data/tables/COMMON_ADVERTISE_INFO.h"
#include "data/tables/COMMON_BUILDING_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_GUILD_BUILDING_INFO.h"
#include "data/tables/COMMON_GUILD_FESTIVAL_INFO.h"
#include "data/tables/COMMON_ITEM_EQUIP_SET_INFO.h"
#include "data/tables/COMMON_USER_DORMANT_INFO.h"
#include "data/tables/COMMON_VIP_INFO.h"
#include "engine/Application.h"
#include "engine/Log.h"
#include "tools/TableWriter.h"

namespace game {
namespace {

struct Lookups : Table {  // makes the look-ups of generated tables public
    using Table::Find;
    using Table::FindAll;
    using Table::FindGroup;
};

// The key of a row in the form that the look-ups take: its words, and how many of them count.
struct AnyKey {
    TableKey key;
    std::size_t words;
};
// Builds the key of a row whose type is unknown here, from its raw columns and the layout. The
// numbers in key are positions in the list of columns, not byte offsets, and there must be at
// least one.
AnyKey KeyOf(const std::byte* columns, std::span<const TableColumn> all, std::span<const std::uint8_t> key) {
    const std::byte* const first = columns + all[key[0]].offset;
    // An id fills three words by itself, so further columns of such a key are not read.
    if (all[key[0]].type == ColumnType::Id) return {*reinterpret_cast<const ObjID*>(first), 3};
    AnyKey found{TableKey(0), key.size()};
    for (std::size_t i = 0; i < key.size(); ++i) {
        const TableColumn& column = all[key[i]];
        const std::byte* const value = columns + column.offset;
        // A text is reduced to a single word, so it fits the same array as a number.
        found.key.words[i] = column.type == ColumnType::Text
                                 ? TableKey::Word(*reinterpret_cast<const std::string_view*>(value)).bits
                                 : NumberAt(value, column.type);
    }
    return found;
}

// Compares each column with that of a newly made row. A column that the load passed over still has
// its default bytes and is reported by name.
void ExpectEveryColumnFilled(const TableSection& section, const std::byte* columns) {
    std::vector<std::byte> empty(section.row.size);
    section.row.make(empty.data());
    // Columns need not begin where their row does, so offsets count from the address that
    // section.row.columns returns.
    const auto* const defaults = static_cast<const std::byte*>(section.row.columns(empty.data()));
    for (const TableColumn& column : section.columns) {
        // Numbers are compared in their full size. For other types the first eight bytes must
        // already differ from those of an empty value.
        const std::size_t size = column.type <= ColumnType::LastNumber ? SizeOfNumber(column.type) : 8;
        EXPECT_NE(std::memcmp(columns + column.offset, defaults + column.offset, size), 0) << column.name;
    }
}

TEST(Tables, HoldTheSameFromBothFormsAndFindIt) {
    for (const TableLayout* const layout : AllTables()) {
        SCOPED_TRACE(layout->name);
        engine::takeLog();
        const std::unique_ptr<Table> text = layout->make(), binary = layout->make();
        ASSERT_TRUE(text->LoadText(FillTableText(*layout, 3), "text"));
        if (layout->hasBinaryForm) {
            const std::string written = WriteTableBinary(*text);
            ASSERT_TRUE(binary->LoadBinary(written, "binary"));
            // Writing the table that was read must give the same bytes again, which compares the
            // contents without knowing the row types.
            EXPECT_EQ(WriteTableBinary(*binary), written);
        } else {
            // A table without a binary form is filled from the same text instead, so that the
            // look-ups below are tried on it too.
            binary->LoadText(FillTableText(*layout, 3), "text");
        }
        // An empty log means that no cell was refused and no key was repeated.
        EXPECT_EQ(engine::takeLog(), std::vector<std::string>());

        for (std::size_t i = 0; i < layout->sections.size(); ++i) {
            const TableSection& section = layout->sections[i];
            SCOPED_TRACE(section.name);
            const Table::AnyRows rows = binary->All(i);
            ASSERT_EQ(rows.count, 3u);
            for (std::size_t row = 0; row < rows.count; ++row) {
                // Rows lie one after another, row.size bytes apart, so their addresses can be
                // worked out and compared with what the look-ups return.
                const std::byte* const at = static_cast<const std::byte*>(rows.first) + row * section.row.size;
                const auto* const columns =
                    static_cast<const std::byte*>(section.row.columns(const_cast<std::byte*>(at)));
                ExpectEveryColumnFilled(section, columns);
                AnyKey key = KeyOf(columns, section.columns, section.key);
                // Naming Find through Lookups passes the access check, while the pointer it gives
                // is to a member of Table. It can therefore be called on any table without a cast.
                EXPECT_EQ((binary.get()->*&Lookups::Find)(i, key.key, key.words), at);
                for (std::size_t words = 1; words < section.key.size(); ++words) {
                    // A key cut to its first words finds the run of rows that share them. Each
                    // filled row heads its own run, so the rows must differ from the first word
                    // on.
                    EXPECT_EQ((binary.get()->*&Lookups::FindAll)(i, key.key, words).first, at);
                }
                for (std::size_t group = 0; group < layout->groups.size(); ++group) {
                    // The groups of all sections are in one list, and FindGroup takes the position
                    // in that list. Groups of other sections are skipped because their key refers
                    // to other columns.
                    if (layout->groups[group].section != i) continue;
                    const AnyKey by = KeyOf(columns, section.columns, layout->groups[group].key);
                    EXPECT_GE((binary.get()->*&Lookups::FindGroup)(group, by.key).count, 1u);
                }
                if (section.columns[section.key[0]].type != ColumnType::Text) {
                    // With a first word that no filled row has, the look-up must find nothing, not
                    // a row close to it.
                    key.key.words[0] = 12345;
                    EXPECT_FALSE((binary.get()->*&Lookups::Find)(i, key.key, key.words));
                }
            }
        }
    }
}

// Runs PostLoad of all tables. Returns what they hold afterwards, and what they logged.
std::vector<std::string> PostLoadAll(bool isReversed, int threads) {
    // Begins with new instances, so that nothing from an earlier run can hide a difference.
    TblRepository::DestroyAll();
    std::vector<Table*> tables;
    // All tables have their rows before the first PostLoad begins, so order and threads are the
    // only things that differ between runs.
    for (std::size_t i = 0; i < AllTables().size(); ++i) {
        if (!AllTables()[i]->isRegistered) continue;
        tables.push_back(&TblRepository::Instance(i));
        tables.back()->LoadText(FillTableText(*AllTables()[i], 12), "text");
    }
    if (isReversed) std::ranges::reverse(tables);
    engine::takeLog();
    {
        // The inner block ends the manager's life before the log and the tables are read.
        ThreadJobManager jobs(threads);
        for (Table* const table : tables) jobs.Queueing([table] { EXPECT_TRUE(table->PostLoad()) << table->Name(); });
        while (!jobs.IsDone()) std::this_thread::yield();
    }
    std::vector<std::string> found = engine::takeLog();
    for (const Table* const table : tables) {
        if (!table->Layout().hasBinaryForm) continue;
        // A hash of the binary form stands for the rows, so a difference is printed as one short
        // line with the table's name.
        const std::size_t hash = std::hash<std::string>()(WriteTableBinary(*table));
        found.push_back(std::string(table->Name()) + " " + std::to_string(hash));
    }
    // Lines come in the order of the run, reversed or by chance of the threads, so they are sorted
    // before being compared.
    std::ranges::sort(found);
    TblRepository::DestroyAll();
    return found;
}

TEST(Tables, AreTheSameInWhateverOrderTheyPostLoad) {
    const auto inOrder = PostLoadAll(false, 0);
    // The reversed run shows a table that relies on another having gone first; the threads show
    // tables that get in each other's way.
    EXPECT_EQ(PostLoadAll(true, 0), inOrder);
    EXPECT_EQ(PostLoadAll(false, 8), inOrder);
}

// Whatever a file holds, nothing outside of it is read.
TEST(Tables, SurviveDamagedFiles) {
    for (const std::string_view name : {"COMMON_EVENT_HOT_TIME", "COMMON_PACKAGE_INFO", "COMMON_UNIT_BOSS_INFO"}) {
        const auto layout = std::ranges::find(AllTables(), name, &TableLayout::name);
        const std::unique_ptr<Table> table = (*layout)->make();
        table->LoadText(FillTableText(**layout, 1), "text");
        const std::string written = WriteTableBinary(*table);
        // Each byte of the file is damaged once, in a new copy loaded into a new table. The
        // results are ignored, since a damaged file may still load; what counts is that each load
        // returns.
        for (std::size_t i = 0; i < written.size(); ++i) {
            std::string damaged = written;
            // Odd positions have their lowest bit flipped and even ones five bits at once (0x7C is
            // 01111100), so offsets and lengths go wrong by different amounts.
            damaged[i] ^= i % 2 ? 1 : 0x7C;
            (*layout)->make()->LoadBinary(damaged, "damaged");
            // Every fourth length is also tried as a file that was cut off, beginning with no
            // bytes at all.
            if (i % 4 == 0) (*layout)->make()->LoadBinary(written.substr(0, i), "cut");
        }
    }
    engine::takeLog();
}

using VIP = COMMON_VIP_INFO;

TEST(Tables, LoseOnlyTheRowsThatAreDamaged) {
    constexpr std::uint32_t kRows = 20;
    std::string text = "[FIELDNAMES]\nKIND\n[TABLE]\n";
    for (std::uint32_t kind = 1; kind <= kRows; ++kind) text += std::to_string(kind) + "\n";
    VIP table;
    ASSERT_TRUE(table.LoadText(text, "text"));
    std::string written = WriteTableBinary(table);
    // Follows the FlatBuffers root by hand: the section's slot gives the place of its field, and
    // that field refers to the vector of rows.
    const auto* const rows =
        flatbuffers::GetRoot<flatbuffers::Table>(written.data())
            ->GetPointer<const flatbuffers::Vector<flatbuffers::Offset<flatbuffers::Table>>*>(
                flatbuffers::FieldIndexToOffset(static_cast<std::uint16_t>(table.Layout().sections[0].slot)));
    for (std::uint32_t row = 0; row + 1 < kRows; ++row) {  // each looks for its fields outside of the file
        const auto* const record = reinterpret_cast<const char*>(rows->Get(row));
        // A FlatBuffers table begins with four bytes that lead to its vtable, and these now lead
        // far out of the file. The vtable itself is left alone, because rows can share one and the
        // last row would suffer too. Four bytes replace four, so the string is not moved and rows
        // stays valid.
        written.replace(static_cast<std::size_t>(record - written.data()), 4, 4, '\x7F');
    }
    VIP read;
    EXPECT_TRUE(read.LoadBinary(written, "damaged"));
    // The loop stops one short of kRows, so row 20 is whole and is the only one left.
    ASSERT_EQ(read.GetTABLE().size(), 1u);
    EXPECT_EQ(read.GetTABLE()[0].KIND, kRows);
    engine::takeLog();
}

TEST(Tables, SayWhichFileIsMissing) {
    const bool oldBinaryLoad = Loader::BinaryLoad;
    // Load looks for the .qdt or the _b.qfb file depending on BinaryLoad, while LoadFixed names
    // the .qdt file even when BinaryLoad is on.
    const struct {
        bool binary;
        bool (Table::*load)();
        const char* logged;
    } cases[] = {
        {false, &Table::Load, "Load Failed! - qdt/common/common_vip_info.qdt : [TABLE] Section"},
        {true, &Table::Load, "Load Failed - qdt/common/common_vip_info_b.qfb"},
        {true, &Table::LoadFixed, "Load Failed - qdt/common/common_vip_info.qdt : [TABLE]"},
    };
    for (const auto& c : cases) {
        Loader::BinaryLoad = c.binary;
        VIP table;
        EXPECT_FALSE((table.*c.load)());
        EXPECT_TRUE(engine::takeLog().back().ends_with(c.logged)) << c.logged;
    }
    // The checks above don't leave the test when they fail, so the shared flag is put back either
    // way.
    Loader::BinaryLoad = oldBinaryLoad;
}

TEST(Tables, PassOverWhatTheyCannotRead) {
    const std::string head = "[FIELDNAMES]\nKIND\tVIP_LEVEL\tVIP_EXP_POINT\tVIP_DAILY_REWARDS\n[TABLE]\n";
    struct Case {
        const char* name;
        std::string text;
        std::vector<std::int64_t> kinds;
        std::string logged;  // end of the only log line; empty: nothing is logged
    };
    // A cell that can't be read doesn't cost its row: /6 has one slash, so it is no comment, and
    // its row stays with KIND 0. A second row with the same key is left out. After an empty first
    // cell the others move up, which makes 7 the KIND.
    const Case cases[] = {
        {"no lines", "", {}, "Load Failed! - vip.qdt : [TABLE] Section"},
        {"no rows", head, {}, ""},
        {"comments and blank lines",
         head + ";1\n#2\n//3\n\"#4\n\n \n5\n/6\n",
         {5, 0},
         "Int64 /6 (COMMON_VIP_INFO.TABLE 11, KIND)"},
        {"a repeated key", head + "1\t1\n2\n1\t2\n", {1, 2}, "Duplicated Key 1 (COMMON_VIP_INFO.TABLE 6)"},
        {"letters for a number",
         head + "1\tx\n2\n",
         {1, 2},
         "Invalid Column Convert to UInt16 x (COMMON_VIP_INFO.TABLE 4, VIP_LEVEL)"},
        {"a number too large", head + "1\t70000\n", {1}, "UInt16 70000 (COMMON_VIP_INFO.TABLE 4, VIP_LEVEL)"},
        {"an unknown category",
         head + "1\t1\t1\t(Nonsense.1)(Item.2)\n",
         {1},
         "Key 'EnumCategory' : Nonsense is not found (COMMON_VIP_INFO.TABLE 4, VIP_DAILY_REWARDS)"},
        {"an empty first cell, which is lost", head + "\t7\t8\n", {7}, ""},
        {"a section in small letters, after another",
         "[OTHER]\n1\n[fieldnames]\nKIND\n[table] of levels\n3\n[NEXT]\n4\n",
         {3},
         ""},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        engine::takeLog();
        VIP table;
        // Only the text without any lines makes the load fail; bad cells and repeated keys are
        // logged and passed over.
        EXPECT_EQ(table.LoadText(c.text, "vip.qdt"), !c.text.empty());
        std::vector<std::int64_t> kinds;
        for (const auto& row : table.GetTABLE()) kinds.push_back(row.KIND);
        EXPECT_EQ(kinds, c.kinds);
        const auto log = engine::takeLog();
        ASSERT_EQ(log.size(), c.logged.empty() ? 0u : 1u);
        if (!log.empty()) EXPECT_TRUE(log[0].ends_with(c.logged)) << log[0];
    }
    VIP table;
    // A row before any section, or a [TABLE] without field names before it, throws instead of
    // returning false.
    EXPECT_THROW(table.LoadText("1\t2\n", "vip.qdt"), std::runtime_error);
    EXPECT_THROW(table.LoadText("[TABLE]\n1\t2\n", "vip.qdt"), std::runtime_error);
}

TEST(Tables, TakeAPeriodWithoutDatesForNone) {
    const auto& festivals = LoadSample<COMMON_GUILD_FESTIVAL_INFO>(R"(
        [FESTIVALINFO]
        Kind  StartDay
        1     2021/3/5~2021/3/9
        2     -
        3     tomorrow
    )");
    ASSERT_TRUE(festivals.GetFESTIVALINFO(1)->StartDay);
    // The end is the beginning of 9 March, so the period lasts four days and not five.
    EXPECT_EQ(festivals.GetFESTIVALINFO(1)->StartDay->End - festivals.GetFESTIVALINFO(1)->StartDay->Start, 4 * 24h);
    EXPECT_FALSE(festivals.GetFESTIVALINFO(2)->StartDay);
    EXPECT_FALSE(festivals.GetFESTIVALINFO(3)->StartDay);

    // Gives festival 2 a period whose dates were never set. Written as binary and read back, it
    // must come out as no period at all.
    const_cast<COMMON_GUILD_FESTIVAL_INFO::tagFESTIVALINFO*>(festivals.GetFESTIVALINFO(2))->StartDay.emplace();
    COMMON_GUILD_FESTIVAL_INFO binary;
    ASSERT_TRUE(binary.LoadBinary(WriteTableBinary(festivals), "festivals.qfb"));
    EXPECT_TRUE(binary.GetFESTIVALINFO(1)->StartDay);
    EXPECT_FALSE(binary.GetFESTIVALINFO(2)->StartDay);
}

TEST(Tables, ReadWhatTheBinaryFormAloneHas) {
    auto& constants = LoadSample<COMMON_CONST_INFO>("[CONST]\nOUTPOST_NAME_MIN  3");
    const_cast<std::int32_t&>(COMMON_CONST_INFO::AISUPPORTRETURNTIME) = 60;
    const std::string written = WriteTableBinary(constants);
    LoadSample<COMMON_CONST_INFO>("[CONST]\nOUTPOST_NAME_MIN  4");
    // The new sample has put this constant back to 0, so the 60 further down can come only from
    // the bytes written before.
    EXPECT_EQ(COMMON_CONST_INFO::AISUPPORTRETURNTIME, 0);
    ASSERT_TRUE(constants.LoadBinary(written, "constants.qfb"));
    EXPECT_EQ(COMMON_CONST_INFO::OUTPOST_NAME_MIN, 3);
    EXPECT_EQ(COMMON_CONST_INFO::AISUPPORTRETURNTIME, 60);

    auto& dormant = LoadSample<COMMON_USER_DORMANT_INFO>("[TABLE]\nLevel  Hours\n5  72\n6  -");
    // The bytes are complete before LoadBinary begins, so the table can be loaded from its own
    // binary form.
    ASSERT_TRUE(dormant.LoadBinary(WriteTableBinary(dormant), "dormant.qfb"));
    EXPECT_EQ(dormant.GetTABLE(5)->Hours, 72);
    EXPECT_EQ(dormant.GetTABLE(6)->Hours, 0);
}

TEST(Tables, RefuseFilesOfAnotherKind) {
    VIP table;
    // A size in front moves the file back by four bytes, so its identifier is no longer where
    // LoadBinary looks. Without those four bytes the same file loads.
    const std::string sized = WriteTableBinary(table, SizeInFront::Yes);
    EXPECT_FALSE(table.LoadBinary(sized, "vip.qfb"));
    EXPECT_TRUE(table.LoadBinary(sized.substr(4), "vip.qfb"));
    engine::takeLog();
    EXPECT_FALSE(table.LoadBinary({}, "vip.qfb"));
    // FlatBuffers keeps the identifier in bytes 4 to 7. After eight zeros these letters begin at
    // byte 8, where they would be behind a size.
    EXPECT_FALSE(table.LoadBinary(std::string(8, '\0') + "QFBC", "vip.qfb"));
    for (const std::string& line : engine::takeLog()) {
        EXPECT_TRUE(line.ends_with("Load Failed! - vip.qfb has not identifier!")) << line;
    }
}

TEST(Tables, FindEachOfManyRowsByOneToThreeKeys) {
    constexpr int kKinds = 30, kLevels = 40, kSubLevels = 3;
    std::string text = "[TABLE]\nKIND Level SubLevel Food Requirements\n";
    for (int level = 1; level <= kLevels; ++level) {  // rows of a kind are scattered: the table groups them
        for (int kind = 1; kind <= kKinds; ++kind) {
            for (int subLevel = 0; subLevel < kSubLevels; ++subLevel) {
                // The last number, Food, tells which row it belongs to: kind 2, level 7 and
                // sublevel 1 give 2000 + 70 + 1 = 2071. A look-up that returns a wrong row is
                // caught by it.
                for (const int number : {kind, level, subLevel, kind * 1000 + level * 10 + subLevel}) {
                    text += std::to_string(number) + " ";
                }
                // The list depends on the level alone, so 30 kinds with 3 sublevels give 90 rows
                // with equal lists for each level.
                text += "(Building.5:" + std::to_string(level) + ")\n";
            }
        }
    }
    const auto& buildings = LoadSample<COMMON_BUILDING_INFO>(text);
    ASSERT_EQ(buildings.GetTABLE().size(), std::size_t{kKinds * kLevels * kSubLevels});
    for (int kind = 1; kind <= kKinds; ++kind) {
        EXPECT_EQ(buildings.GetCollectTABLE(kind).size(), std::size_t{kLevels * kSubLevels});
        for (int level = 1; level <= kLevels; ++level) {
            const auto subLevels = buildings.GetCollectTABLE(kind, level);
            ASSERT_EQ(subLevels.size(), std::size_t{kSubLevels});
            for (int subLevel = 0; subLevel < kSubLevels; ++subLevel) {
                const auto* const row = buildings.GetTABLE(kind, level, subLevel);
                // The full key must lead to the very row within the group, so rows of one kind and
                // level have to lie side by side in the order of their sublevels.
                ASSERT_EQ(row, &subLevels[subLevel]);
                EXPECT_EQ(row->Food, kind * 1000 + level * 10 + subLevel);
            }
            // Sublevels run from 0 to 2, so 3 is the first that is not there.
            EXPECT_FALSE(buildings.GetTABLE(kind, level, kSubLevels));
        }
    }
    // Equal lists of several rows are kept only once.
    EXPECT_EQ(buildings.GetTABLE(1, 7, 0)->Requirements.data(), buildings.GetTABLE(9, 7, 2)->Requirements.data());
    EXPECT_NE(buildings.GetTABLE(1, 7, 0)->Requirements.data(), buildings.GetTABLE(1, 8, 0)->Requirements.data());
}

TEST(Tables, AnswerByOtherColumns) {
    const auto& equipment = LoadSample<COMMON_ITEM_EQUIP_SET_INFO>(R"(
        [TABLE]
        KIND  Tier  LV
        1     2     5
        2     1     1
        1     3     1
        1     2     4
    )");
    // Rows are grouped by kind and tier, in the order in which these first appear.
    std::vector<std::int64_t> levels;
    for (const auto& row : equipment.GetTABLE()) levels.push_back(row.LV);
    // The row with level 4 comes last in the sample but moves up behind level 5, which has the
    // same kind and tier.
    EXPECT_EQ(levels, (std::vector<std::int64_t>{5, 4, 1, 1}));
    EXPECT_EQ(equipment.GetCollectTABLE(1).size(), 3u);
    EXPECT_EQ(equipment.GetCollectTABLE(1, 2).size(), 2u);
    EXPECT_TRUE(equipment.GetCollectTABLE(3).empty());
    EXPECT_EQ(equipment.TryGetMaxTier(1), 3);
    EXPECT_EQ(equipment.TryGetMinLV(1, 2), 4);
    // Kind 1 has no tier 1, and the answer is empty, not 0.
    EXPECT_FALSE(equipment.TryGetMinLV(1, 1));
    EXPECT_TRUE(equipment.IsMaxLV(1, 2, 5));
    EXPECT_FALSE(equipment.IsMaxLV(5, 5, 5));

    const auto& funnel = LoadSample<CLIENT_ZQ_FUNNEL_INFO>(R"(
        [DEFAULT]
        reason_id  ConditionID
        10         (Building.1)
        11         (Building.2)
        12         (Building.1)
    )");
    const ObjID condition(EnumCategory::Building, 1);
    ASSERT_TRUE(funnel.GetDEFAULT(condition));
    // Two rows have this condition. The single look-up gives the first of them, 10, and
    // GetDEFAULT_ALL gives both in the order of the sample.
    EXPECT_EQ(funnel.GetDEFAULT(condition)->reason_id, 10);
    std::vector<std::int64_t> reasons;
    for (const auto& row : funnel.GetDEFAULT_ALL(condition)) reasons.push_back(row.reason_id);
    EXPECT_EQ(reasons, (std::vector<std::int64_t>{10, 12}));
    EXPECT_FALSE(funnel.GetDEFAULT(ObjID(EnumCategory::Building, 3)));

    const auto& adverts = LoadSample<COMMON_ADVERTISE_INFO>("[ITEMTYPETABLE]\nKIND Type\n7 2\n3 2");
    ASSERT_TRUE(adverts.GetItemTypeTable(EnumAdvertiseType::Accelerator));
    // Both rows are of this type, and the first in the sample wins although its KIND is the
    // larger.
    EXPECT_EQ(adverts.GetItemTypeTable(EnumAdvertiseType::Accelerator)->KIND, 7);
    EXPECT_FALSE(adverts.GetItemTypeTable(EnumAdvertiseType::None));

    const auto& buildings = LoadSample<COMMON_GUILD_BUILDING_INFO>("[TABLE]\nKIND Level\n4 1\n4 3\n4 2");
    // The highest level is in the middle of the sample, so taking the last row would give 2. A
    // building that isn't there has level 0.
    EXPECT_EQ(buildings.GetMaxLevel(4), 3);
    EXPECT_EQ(buildings.GetMaxLevel(5), 0);

    const auto& textures = LoadSample<CLIENT_TEXTURE_INFO>("[TEXTURE]\nTextureKey Path ResourceName\nsky ui/a b");
    // The sample has no FullPath; it is put together from Path and ResourceName with a slash
    // between them.
    EXPECT_EQ(textures.GetTEXTURE("sky")->FullPath, "ui/a/b");
}

// A row that completes itself once it is loaded, as in tables written by hand.
struct SkilledColumns {
    std::int64_t KIND{};
    List<ObjID> Skills{};
};
struct SkilledRow : SkilledColumns {
    virtual ~SkilledRow() = default;  // moves the columns away from the row's start
    // Called for a row once its columns are read. Returning false leaves the row out without a log
    // line, and throwing leaves it out with one; the load goes on in both cases.
    bool PostExecute(TableArena& arena) {
        if (KIND == 13) throw std::runtime_error("unlucky");
        const ObjID basic[] = {ObjID(EnumCategory::Skill, 1)};
        // The array basic ends with this call, so the list kept in Skills must not point into it.
        Skills = arena.Join(Skills, basic);
        return KIND > 0;
    }
};

TEST(Tables, LetRowsCompleteThemselves) {
    // Offsets are taken within SkilledColumns. The row type below is given both types, because the
    // columns begin elsewhere in a SkilledRow.
    const TableColumn columns[] = {
        {"KIND", offsetof(SkilledColumns, KIND), 0, 0, ColumnType::I64, ColumnType::I64},
        {"Skills", offsetof(SkilledColumns, Skills), 1, 1, ColumnType::Ids, ColumnType::Ids, "EnumCategory"}};
    const std::uint8_t key[] = {0};
    const TableSection sections[] = {{"TABLE", 0, columns, key, TableRowType::Of<SkilledRow, SkilledColumns>()}};
    const TableLayout layout{.name = "SKILLED", .file = "skilled", .sections = sections};
    TableData data(layout);
    engine::takeLog();
    ASSERT_TRUE(LoadText(data, layout, "[FIELDNAMES]\nKIND\n[TABLE]\n1\t(Skill.5)\n-1\n13\n2\n", "skilled"));
    EXPECT_EQ(engine::takeLog().at(0), "A row is left out (SKILLED.TABLE 6): unlucky");
    const SectionRows& rows = *data.sections[0].load();
    // Of the four rows, -1 was turned down and 13 threw. Row 1 then has its own skill and the
    // basic one, row 2 the basic one alone.
    ASSERT_EQ(rows.count, 2u);
    EXPECT_EQ(static_cast<const SkilledRow*>(rows.Row(0))->Skills.size(), 2u);
    EXPECT_EQ(static_cast<const SkilledRow*>(rows.Row(1))->Skills.size(), 1u);
}

// A table that adds rows in PostLoad, one with a new key and one with a key that the loaded text
// already has.
struct GrowingVIP : Table {
    // Table takes its position in AllTables, which is worked out here from the name.
    GrowingVIP() : Table(std::ranges::find(AllTables(), "COMMON_VIP_INFO", &TableLayout::name) - AllTables().begin()) {}
    bool PostLoad() override {
        AddRows(0, std::vector<VIP::tagTABLE>{{.KIND = 3, .VIP_LEVEL = 33}, {.KIND = 1, .VIP_LEVEL = 11}});
        return true;
    }
    const VIP::tagTABLE* GetTABLE(std::int64_t kind) const {
        return static_cast<const VIP::tagTABLE*>(Find(0, {kind}, 1));
    }
};

TEST(Tables, TakeMoreRowsAfterLoading) {
    GrowingVIP table;
    table.LoadText(WriteTableText(table.Layout(), "[TABLE]\nKIND VIP_LEVEL VIP_REWARD\n1 1 (Item.1)"), "vip");
    // Taken before the rows are added, to show at the end that an older pointer can still be read.
    const VIP::tagTABLE* const first = table.GetTABLE(1);
    table.PostLoad();
    EXPECT_EQ(table.GetTABLE(3)->VIP_LEVEL, 33);
    // For a key that is there already the loaded row wins: the level stays 1, not 11, and the
    // reward is kept.
    EXPECT_EQ(table.GetTABLE(1)->VIP_LEVEL, 1);
    EXPECT_EQ(table.GetTABLE(1)->VIP_REWARD.size(), 1u);
    EXPECT_EQ(first->VIP_LEVEL, 1);
}

TEST(Tables, RefuseASampleThatSaysNeitherTrueNorFalse) {
    // Returns the message of the exception, or an empty text if the sample was taken.
    const auto why = [](const std::string& cell) -> std::string {
        try {
            LoadSample<CLIENT_SOUND_INFO>("[TABLE]\nKIND UseLoop\n7 " + cell);
        } catch (const std::exception& error) {
            return error.what();
        }
        return "";
    };
    for (const char* const good : {"true", "FALSE", "-"}) EXPECT_EQ(why(good), "");
    // The message leads to the cell by table, section, the row's first cell and the column. A 1 is
    // refused here just as Parser refuses it for a bool.
    EXPECT_EQ(why("1"), "CLIENT_SOUND_INFO: [TABLE] 7, UseLoop: neither true nor false: 1");
}

TEST(Tables, RefuseNumbersThatTheBinaryFormWouldCut) {
    const auto why = [](const std::string& kind) -> std::string {
        try {
            WriteTableBinary(LoadSample<COMMON_ADVERTISE_INFO>("[TABLE]\nKIND\n" + kind));
        } catch (const std::exception& error) {
            return error.what();
        }
        return "";
    };
    // 65535 is the largest number that 16 bits hold; 65536 cut to 16 bits would become 0.
    EXPECT_EQ(why("65535"), "");
    EXPECT_EQ(why("65536"), "COMMON_ADVERTISE_INFO: [TABLE] 65536, KIND: too long for the column: 65536");
}

TEST(Tables, LoadEverySample) {
    for (const auto& file : std::filesystem::directory_iterator(engine::assetsFolder() + "/tables")) {
        const std::string name = file.path().stem();
        SCOPED_TRACE(name);
        const auto layout = std::ranges::find(AllTables(), name, &TableLayout::name);
        // Each sample is named after its table. One whose name fits no table ends the test here,
        // before the iterator is used.
        ASSERT_NE(layout, AllTables().end());
        engine::takeLog();
        const std::unique_ptr<Table> table = (*layout)->make();
        EXPECT_TRUE(table->LoadText(WriteTableText(**layout, *ReadFile(file)), "sample"));
        if ((*layout)->hasBinaryForm) EXPECT_NO_THROW(WriteTableBinary(*table));
        // A cell or row that was passed over would have left a line, so an empty log means that
        // the sample was read whole.
        EXPECT_EQ(engine::takeLog(), std::vector<std::string>());
    }
}

TEST(Tables, KeepWhatTheyHandedOutUntilAllAreDroppedAgain) {
    const auto* const row = LoadSample<VIP>("[TABLE]\nKIND VIP_DAILY_REWARDS\n1 (Item.5:6)").GetTABLE(1);
    VIP::DestroyInstance();
    TblRepository::DestroyAll();
    // This has to be asked before Instance, which makes a new, empty table when there is none.
    EXPECT_FALSE(VIP::ValidInstance());
    EXPECT_TRUE(VIP::Instance().GetTABLE().empty());
    // The row was handed out before both calls that destroy, and it and its list must still be
    // readable here. Code may therefore hold a row across one such reset.
    EXPECT_EQ(row->VIP_DAILY_REWARDS[0].Value1(), 6);
}

}  // namespace
}  // namespace game
