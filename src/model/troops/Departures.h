// What squads leave for, a struct for each kind, what it costs, and how long the way takes.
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

// To something on the field map: an attack, alone or as the leader of a rally, gathering, help for a member of the
// guild, a stay in an outpost and the return from it.
struct FieldDeparture {
    ObjID startID = {};  // the player's base or an outpost of his; empty: his base
    ObjID targetID = {};
    EnumFieldTaskKind kind{};
    EnumFieldTaskRally rally{};
    std::int32_t usedSupport = 0, maxSupport = 0;  // of him who is helped
    bool startsAtConstruction = false;             // outposts that are still being built will do, too

    // Of a player's base, when the departure was opened: it may move meanwhile.
    FieldCell targetCell = {};
    std::int32_t targetLevel = 0;
    std::int64_t targetGuild = 0;  // the database id
};
struct RallyDeparture {  // joins the rally that somebody else leads
    ObjID rallyID = {};  // its march
    ObjID startID = {};

    // As the rally tells.
    EnumFieldTaskKind kind{};
    ObjID meetingID = {};  // where it gathers
    ObjID targetID = {};
    std::int32_t targetLevel = 0;  // of a player's base
    std::int64_t targetGuild = 0;
    std::int64_t endTime = 0;  // it leaves then: game time in milliseconds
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

// From where they leave. Nothing happens where there is no such choice.
void SetStart(SquadDeparture& departure, const ObjID& startID);

// A price is its content, with the amount in Value1.
struct DepartureCost {
    enum class Look { Origin, Discount, Surcharge };

    std::vector<ObjID> origin, buffed;  // as the tables say; what is charged
    bool isFree = false;                // but not of other contents than this:
    std::uint64_t freeContent = 0;
    int shownIndex = -1;                      // in `buffed`, for the button
    std::string discountText, surchargeText;  // a note for each look
    std::string discountTag;                  // how much buffs save; empty: nothing
    EnumResourcePoint acceptedLack{};         // he may go without enough of it, once he has said yes to this:
    std::string acceptQuestion;

    ObjID Shown() const;  // empty when it costs nothing
    Look ShownAs() const;
    std::int64_t OriginOf(std::uint64_t content) const;
    std::int64_t BuffedOf(std::uint64_t content) const;
};
DepartureCost CostOf(const SquadDeparture& departure);
DepartureCost CostOf(const gen::COMMON_EXPLOREBATTLE_INFO_STAGE& stage);  // of a suppression

// Milliseconds that these heroes need with their troops; none when one of the places isn't known. `final` is what they
// attack in the end, behind a rally's meeting place.
std::optional<std::int64_t> CalcMoveInterval(EnumFieldTaskKind kind, std::span<const ObjID> heroes,
                                             const ObjID& startID, const ObjID& targetID, const ObjID& finalID);

// The player's squads that he last sent against this content, in their order.
std::vector<ObjID> GetAutoRegistSquads(EnumCategory category, std::uint64_t kind);

}  // namespace game
