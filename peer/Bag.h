// What lies in a player's bag: barrels of oil, and crates with three of them each.
//     answers.push_back(Make(bag.Open(request)));
#pragma once
#include "net/answer/GS_INVEN.h"
#include "net/answer/INFO_ASSET.h"
#include "net/answer/INFO_ITEM.h"
#include "net/proto/GS_INVEN.h"

namespace peer {

class Bag {
public:
    std::vector<game::answer::INFO_ITEM> Items() const;
    game::answer::INFO_ASSET Oil() const;
    void AddOil(int amount) { m_oil += amount; }
    static bool Holds(const game::ObjID& item);

    game::answer::GS_INVEN_USE_RESOURCE_ACK Use(const game::proto::GS_INVEN_USE_RESOURCE_REQ& asked);
    game::answer::GS_INVEN_USE_PACKAGE_ACK Open(const game::proto::GS_INVEN_USE_PACKAGE_REQ& asked);

private:
    int m_oil = 8'000, m_barrels = 12, m_crates = 15;
};

}  // namespace peer
