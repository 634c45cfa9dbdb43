// An order of units in one of the three factories: how many there may be, what they take, and how long.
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

// What holds the units that a factory makes, and how full it is.
struct UnitRoom {
    eBuildingKind storage{};
    std::int64_t owned = 0, capacity = 0;
};

struct UnitOrder {
    eBuildingKind factory{};
    std::int64_t kind = 0;
    std::int64_t count = 1;

    static EnumCategory UnitsOf(eBuildingKind factory);  // none for any other building
    static eBuildingKind FactoryOf(EnumCategory units);
    static EnumCategory UnitsIn(eBuildingKind storage);  // that holds what a factory makes
    static UnitRoom RoomOf(eBuildingKind factory);

    ObjID Unit() const { return ObjID(UnitsOf(factory), kind); }
    const IQDTProductObject* Row() const;  // null when the factory makes no such thing

    std::int64_t MostByLevel() const;         // in one order; at least 1
    std::int64_t MostPossible() const;        // that he can pay, also with boxes, and has room for; at least 1
    bool HasRoom() const;                     // for as many as the order has
    std::vector<ContentValue> Costs() const;  // with all that lowers them
    std::int64_t Seconds() const;

    struct Price {
        bool acceptable = false;                  // gold would do for what is missing
        std::optional<std::vector<ObjID>> boxes;  // to open for it instead; none: he has too few
        std::int64_t gold = 0;                    // to have them at once
    };
    Price PriceNow() const;
};

}  // namespace game
