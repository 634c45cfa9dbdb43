/*
 * Checks that an emotion without a line of its own is held but not spawned, and that a later
 * update replaces the earlier set.
 */
#include <gtest/gtest.h>

#include "data/tables/COMMON_TERRITORY_EMOTION.h"
#include "handlers/Receive.h"
#include "model/User.h"
#include "model/base/EmotionContainer.h"
#include "net/answer/GS_USER.h"

namespace game {
namespace {

TEST(Emotions, OnlyThoseWithAPlaceAreSpawned) {
    constexpr auto kBomb = static_cast<std::int32_t>(EnumEmotionType::Bomb);
    const auto spawned = [] { return User::EmotionContainer().GetSpawnList(EnumEmotionType::Bomb).size(); };
    // Object 1 has the default line, so it adds to the count of 3 but not to the 2 that can spawn.
    Receive(answer::GS_USER_EMOTION_UPDATE_NFY{
        .EmotionType = kBomb,
        .Emotion = {{.ObjID = ObjID(1), .Type = kBomb, .LineIndex = COMMON_TERRITORY_EMOTION::DEFAULT_LINE_NUMBER},
                    {.ObjID = ObjID(2), .Type = kBomb, .LineIndex = 5},
                    {.ObjID = ObjID(3), .Type = kBomb, .LineIndex = 6}}});
    EXPECT_EQ(User::EmotionContainer().Count(), 3);
    EXPECT_EQ(spawned(), 2u);
    // Object 1 goes because it isn't listed, object 2 because of its flag, and only object 3 is
    // left.
    Receive(answer::GS_USER_EMOTION_UPDATE_NFY{
        .Emotion = {{.ObjID = ObjID(2), .Type = kBomb, .LineIndex = 5, .RemoveFlag = true},
                    {.ObjID = ObjID(3), .Type = kBomb, .LineIndex = 6}}});  // those missing here are removed
    EXPECT_EQ(User::EmotionContainer().Count(), 1);
    EXPECT_EQ(spawned(), 1u);
}

}  // namespace
}  // namespace game
