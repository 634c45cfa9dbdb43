// Begins with the player at home in the small world of ./run, and a terminal that shows the game as text.
//     ASSERT_TRUE(Touch("LAB") && Touch("Learn")) << seen;
#pragma once
#include "app/Road.h"
#include "core/Enums.h"
#include "core/FieldMove.h"
#include "model/User.h"
#include "model/buffs/BuffContents.h"
#include "model/buffs/CUserBuffManager.h"
#include "model/items/InventoryContainer.h"
#include "model/player/ResourcePointContainer.h"
#include "peer/battles/BattleStandIn.h"

namespace game {

struct SmallWorld : Road {
    explicit SmallWorld(const peer::GameServer::Settings& settings = {.refuses = true}) : Road(settings) {
        EXPECT_EQ(Go({"Play as a guest"}), "home") << seen;
    }
    template <class Ready>
    bool Until(const Ready& ready) {
        return waitUntil([&] { return terminal->Update(), ready(); }, 0.05);
    }
    void ComeBack() {
        Reboot();
        EXPECT_EQ(Go(), "home") << seen;
    }
    std::string PowerOfSquads() {  // battle power of the squads about to be sent
        const std::string words = "Battle power of these squads: ";
        const std::size_t at = Shows(words) ? seen.find(words) + words.size() : 0;
        return seen.substr(at, seen.find(' ', at) - at);
    }
};

inline std::int64_t AmountOf(EnumResourcePoint kind) {
    return User::ResourcePointContainer().GetAmount(kind);
}

inline std::int64_t CountOf(std::int64_t item) {
    return User::InventoryContainer().GetItemCount(ObjID::MakeContentID(EnumCategory::Item, item));
}

}  // namespace game
