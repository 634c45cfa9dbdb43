/*
 * Sends stat records through the handler of the server's answer and reads their effect as a buff
 * on the life of soldiers. The step in the record selects a table row, the row names the buffs,
 * and the buff manager returns their sum. A new step must replace what the one before it granted,
 * and Clear must take it all back.
 */
#include <gtest/gtest.h>

#include "core/content/BuffValue.h"
#include "data/tables/COMMON_BUFF_INFO.h"
#include "data/tables/COMMON_UNIT_BUFF_INFO.h"
#include "handlers/OnRecvHandle.h"
#include "model/User.h"
#include "model/buffs/CUserBuffManager.h"
#include "model/troops/UnitStatContainer.h"
#include "net/answer/GS_UNIT.h"
#include "net/messages/Protocol.h"
#include "net/proto/GS_UNIT.h"
#include "tools/TableWriter.h"

namespace game {
namespace {

struct UnitStats : testing::Test {
    UnitStats() {
        // The user is shared by the whole program, so buffs left by an earlier test would add to
        // the sums here.
        User::DestroyInstance();
        LoadSample<COMMON_BUFF_INFO>(R"(
            [TABLE]
            KIND  Type     Recipient  BuffTarget  Properties
            10    Passive  Own        (Soldier)   (MaxLife.0:ADD:7)
            11    Passive  Own        (Soldier)   (MaxLife.0:ADD:20)
        )");
        LoadSample<COMMON_UNIT_BUFF_INFO>(R"(
            [TABLE]
            Key  EnhanceLv  GroupBuffs
            5    1          (Buff.10)
            5    2          (Buff.11)
        )");
    }
    ~UnitStats() override { User::DestroyInstance(); }
    static void Receive(answer::INFO_UNIT_STAT record) {
        const auto bytes = ToBytes(answer::GS_UNIT_STAT_ENHANCE_ACK{.UnitStat = {std::move(record)}});
        OnRecvHandle::GS_UNIT_STAT_ENHANCE_ACK(static_cast<const proto::GS_UNIT_STAT_ENHANCE_ACK*>(Root(bytes)),
                                               nullptr);
    }
    static std::int64_t Life() {
        const std::uint64_t soldier = ObjID::MakeContentID(EnumCategory::Soldier, 1);
        const std::uint64_t life = ObjID::MakeContentID(EnumBuffCategory::MaxLife, 0);
        return User::CUserBuffManager().GetBuffValue({soldier, life}).ADD;
    }
};

TEST_F(UnitStats, GrantTheBuffsOfTheirStep) {
    constexpr std::uint64_t kStat = ObjID::MakeContentID(EnumCategory::UnitStat, 5);
    // Step 2 gives 20 and not 27, and no more when it arrives twice. Step 3 has no row and leaves
    // nothing; going back to step 1 grants its 7 again.
    for (const auto [step, life] : {std::pair{1u, 7}, {2u, 20}, {2u, 20}, {3u, 0}, {1u, 7}}) {
        Receive({.ContentID = kStat, .UnitEnhanceLv = step});
        EXPECT_EQ(Life(), life) << step;
    }
    EXPECT_EQ(User::UnitStatContainer().GetEnhanceLv(kStat), 1u);
    User::UnitStatContainer().Clear();
    EXPECT_EQ(Life(), 0);
}

}  // namespace
}  // namespace game
