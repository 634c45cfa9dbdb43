/*
 * Keeps rows of a small type in a TableBase and checks that its index and its group follow a load,
 * a deletion and a patch. The steps build on one another, as each works on the rows that the one
 * before has left.
 */
#include <gtest/gtest.h>

#include "data/loading/TableBase.h"
#include "data/loading/TableVarifier.h"

namespace game {
namespace {

struct Ship {
    int kind, harbor;
    explicit Ship(const NDataRow& row) : kind(row[0]), harbor(row[1]) {}
};

TEST(TableBase, FindsRowsByTheirKeys) {
    TableBase<Ship> ships;
    const auto& byKind = ships.AddIndex(&Ship::kind);
    const auto& byHarbor = ships.AddGroup(&Ship::harbor);
    NDataReader reader;
    ASSERT_TRUE(reader.LoadFrom("[Table]\n1\t5\nbad\t5\n2\t5\n1\t6"));
    ASSERT_TRUE(ships.LoadFrom(reader));
    // Four lines give three ships, because the one whose kind is "bad" is left out.
    EXPECT_EQ(ships.Count(), 3);
    EXPECT_EQ(byHarbor.Seek(5).size(), 2u);

    ships.Delete(*byHarbor.Seek(5)[0]);  // a later ship has taken over its key
    ASSERT_TRUE(byKind.Seek(1));
    EXPECT_EQ(byKind.Seek(1)->harbor, 6);
    EXPECT_EQ(byHarbor.Seek(5).size(), 1u);

    ASSERT_TRUE(reader.LoadFrom("[Table]\n1\t7\n9\t7"));
    // Ship 1 is matched by its kind and moves from harbor 6 to 7, so it has to change groups as
    // well.
    ASSERT_TRUE(ships.PatchFrom(reader, &Ship::kind));
    EXPECT_EQ(ships.Count(), 2);  // unknown ships aren't added
    EXPECT_EQ(byKind.Seek(1)->harbor, 7);
    EXPECT_EQ(byHarbor.Seek(7).size(), 1u);
    EXPECT_TRUE(byHarbor.Seek(6).empty());

    TableVarifier verifier;
    verifier.NewRowCheck();
    EXPECT_TRUE(verifier.Range(2, 2, 3));
    EXPECT_TRUE(verifier.MustIn(byKind, 1));
    EXPECT_FALSE(verifier.NotDuplicated(byKind, 1));
    // Checks are numbered in the order of their calls since NewRowCheck, and the third one failed.
    EXPECT_EQ(verifier.InvaildCondition(), std::vector{3});

    // A load that fails keeps the rows from before.
    EXPECT_FALSE(ships.Load("none"));
    EXPECT_EQ(ships.Count(), 2);
}

}  // namespace
}  // namespace game
