// What squads can depart for, with a struct for each kind, what a departure costs, and how long the way takes.
//     if (const DepartureCost cost = CostOf(departure); !cost.isFree) Show(cost.Shown());
// ui/troops/OpenDeparture.h lets the player choose who goes.
#pragma once
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <variant>
#include <vector>

#include "core/Enums.h"
#include "core/FieldCell.h"
#include "core/ObjID.h"

namespace game {
namespace gen {
struct COMMON_EXPLOREBATTLE_INFO_STAGE;
}

// A departure to something on the field map: an attack, alone or as the leader of a rally, gathering, help for a member
// of the guild, a stay in an outpost and the return from it.
struct FieldDeparture {
    ObjID startID = {};  // the player's base or an outpost of his; empty: his base
    ObjID targetID = {};
    EnumFieldTaskKind kind{};
    EnumFieldTaskRally rally{};
    std::int32_t usedSupport = 0, maxSupport = 0;  // squads that help the target already, and the most it takes
    bool startsAtConstruction = false;             // squads may also leave from an outpost that is still being built

    // Only for a player's base, as it was when the departure was opened: it may move meanwhile.
    FieldCell targetCell = {};
    std::int32_t targetLevel = 0;
    std::int64_t targetGuild = 0;  // the database id
};
struct RallyDeparture {  // joins the rally that somebody else leads
    ObjID rallyID = {};  // the rally's march
    ObjID startID = {};

    // Copied from the rally.
    EnumFieldTaskKind kind{};
    ObjID meetingID = {};  // where the rally gathers
    ObjID targetID = {};
    std::int32_t targetLevel = 0;  // of a player's base
    std::int64_t targetGuild = 0;
    std::int64_t endTime = 0;  // when the rally leaves, game time in milliseconds
};
struct OutpostDeparture {  // builds an outpost
    static constexpr EnumFieldTaskKind kind = EnumFieldTaskKind::SquadSupport;
    FieldCell cell = {};
    std::string name = {};
    std::int32_t nameNumber = 0;
    ObjID startID = {};
};
struct DistrictDeparture {  // frees a district of the home base
    std::int64_t kind = 0;
};
struct ForgottenLabDeparture {
    std::int64_t stageKind = 0;
};
struct SuppressionDeparture {
    std::int64_t stageKind = 0;
};
using SquadDeparture = std::variant<FieldDeparture, RallyDeparture, OutpostDeparture, DistrictDeparture,
                                    ForgottenLabDeparture, SuppressionDeparture>;

// Sets where the squads leave from. Does nothing for departures without that choice.
void SetStart(SquadDeparture& departure, const ObjID& startID);

// Each price is a content id with the amount in Value1.
struct DepartureCost {
    enum class Look { Origin, Discount, Surcharge };

    std::vector<ObjID> origin, buffed;  // prices as in the tables, and prices as charged
    bool isFree = false;                // the price in `freeContent` is waived, but no other
    std::uint64_t freeContent = 0;
    int shownIndex = -1;                      // index in `buffed` of the price on the button
    std::string discountText, surchargeText;  // notes for a lower and for a higher price
    std::string discountTag;                  // how much buffs save; empty: nothing
    EnumResourcePoint acceptedLack{};         // the player may lack this if he says yes to acceptQuestion
    std::string acceptQuestion;

    ObjID Shown() const;  // empty when it costs nothing
    Look ShownAs() const;
    std::int64_t OriginOf(std::uint64_t content) const;
    std::int64_t BuffedOf(std::uint64_t content) const;
};
DepartureCost CostOf(const SquadDeparture& departure);
DepartureCost CostOf(const gen::COMMON_EXPLOREBATTLE_INFO_STAGE& stage);  // of an explore battle

// Milliseconds that these heroes need with their troops; none when one of the places isn't known. `finalID` is what
// they attack in the end, after a rally's meeting place.
std::optional<std::int64_t> CalcMoveInterval(EnumFieldTaskKind kind, std::span<const ObjID> heroes,
                                             const ObjID& startID, const ObjID& targetID, const ObjID& finalID);

// The squads that the player last sent against this content, in their order.
std::vector<ObjID> GetAutoRegistSquads(EnumCategory category, std::uint64_t kind);

}  // namespace game
