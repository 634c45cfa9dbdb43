/*
 * Checks that roles are listed by type in the order of the table, and that a role's successor is
 * found by number.
 */
#include <gtest/gtest.h>

#include "data/tables/COMMON_ROLE_INFO.h"
#include "tools/TableWriter.h"

namespace game {
namespace {

TEST(Roles, AreListedByType) {
    const auto& roles = LoadSample<COMMON_ROLE_INFO>("[TABLE]\nKIND Type\n7 Appoint\n1 Chief\n2 Appoint\n8 Guild");
    std::vector<std::int64_t> kinds;
    for (const auto& role : roles.GetKindOfType(EnumRoleType::Appoint)) kinds.push_back(role.KIND);
    EXPECT_EQ(kinds, (std::vector<std::int64_t>{7, 2}));
    EXPECT_TRUE(roles.GetKindOfType(EnumRoleType::Wanted).empty());
    // The successor is KIND + 1, not the next row: 7 leads to 8, and 2 has none.
    EXPECT_EQ(roles.GetNextTable(7), roles.GetTABLE(8));
    EXPECT_FALSE(roles.GetNextTable(2));
}

}  // namespace
}  // namespace game
