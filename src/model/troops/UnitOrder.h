// An order for units at one of the three factories: how many are possible, what they cost, and how long they take.
//     const UnitOrder order{eBuildingKind::BARRACK, kind, 20};
//     if (!order.HasRoom()) …
//     const UnitOrder::Price price = order.PriceNow();
//     if (price.acceptable && price.boxes) SendHandle::SendGS_BUILDING_PRODUCT_REQ(…, *price.boxes);
#pragma once
#include <optional>
#include <vector>

#include "core/ObjID.h"
#include "core/content/ContentValue.h"

namespace game {
struct IQDTProductObject;

// The building that stores a factory's units, and how full it is.
struct UnitRoom {
    eBuildingKind storage{};
    std::int64_t owned = 0, capacity = 0;
};

struct UnitOrder {
    eBuildingKind factory{};
    std::int64_t kind = 0;
    std::int64_t count = 1;

    static EnumCategory UnitsOf(eBuildingKind factory);  // none if the building isn't a factory
    static eBuildingKind FactoryOf(EnumCategory units);
    static EnumCategory UnitsIn(eBuildingKind storage);  // storage: a building that holds a factory's units
    static UnitRoom RoomOf(eBuildingKind factory);

    ObjID Unit() const { return ObjID(UnitsOf(factory), kind); }
    const IQDTProductObject* Row() const;  // null when the factory doesn't make this kind

    std::int64_t MostByLevel() const;         // limit for one order at the factory's level; at least 1
    std::int64_t MostPossible() const;        // also limited by storage, resources and boxes; at least 1
    bool HasRoom() const;                     // for `count` more units
    std::vector<ContentValue> Costs() const;  // with the player's buffs applied
    std::int64_t Seconds() const;

    struct Price {
        bool acceptable = false;                  // requirements are met, and gold can make up for any lack
        std::optional<std::vector<ObjID>> boxes;  // to open for lacking resources; none: too few boxes
        std::int64_t gold = 0;                    // price for getting the units at once
    };
    Price PriceNow() const;
};

}  // namespace game
