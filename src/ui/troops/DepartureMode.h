// What the departure window shows and asks for each thing that squads leave for, and how they are sent. One more is a
// struct in model/troops/Departures.h and a class in DepartureModes.cpp.
//     const auto mode = DepartureMode::Of(departure);
//     if (const auto refusal = mode->Refuse(deck)) return Tell(*refusal);
#pragma once
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "core/Enums.h"
#include "core/ObjID.h"
#include "core/Ptr.h"
#include "model/troops/DeckRules.h"
#include "model/troops/Departures.h"
#include "model/troops/SquadDeck.h"
#include "ui/troops/RelayAttacks.h"

namespace game {

class GUI_SquadDepartureWindow;

struct DepartureTarget {
    enum class Backdrop { None, World, Full };  // World: it stays in view
    enum class Portrait { None, Person, Building };

    std::string name = {}, difficulty = {};
    std::int32_t level = 0;  // 0: none is shown
    bool isEnemy = true;
    Portrait portrait = Portrait::None;
    std::string sprite = {};
    Backdrop backdrop = Backdrop::None;
    ObjID view = {};      // what the camera turns to: an object of the field map, or a district; empty: it stays
    ObjID followed = {};  // a march that it follows then
};

struct DepartureRefusal {
    enum class How { Toast, Box, Leave };  // Leave: the target is gone, and the window with it
    std::string text;
    How how = How::Toast;
};

struct DepartureChoices {
    std::int32_t troopSkinKind = 0;
    std::int32_t relayKind = 0;  // 0: it fights once
    std::int32_t rallyWaitTime = 0;
    bool rallyStartsItself = false;
};

class DepartureMode {
public:
    static std::unique_ptr<DepartureMode> Of(const SquadDeparture& departure);  // null: this window has none for it
    virtual ~DepartureMode() = default;

    virtual std::string_view Title() const { return "COMMON_UNIT_SLOT_BATTLE_MOVE"; }
    virtual std::string_view Button() const { return "COMMON_UI_FIELD_RESOURCE_BUTTON_ATTACK"; }
    virtual bool IsPeaceful() const { return false; }  // a green button, without a price
    virtual DeckRules Rules() const = 0;
    virtual std::string LockText(int place, bool isNotice) const;  // of a locked place; the notice is for a tap on it
    virtual DepartureTarget Target() const = 0;
    virtual ObjID Content() const = 0;  // under which the player's choices are kept; empty: they aren't

    // The battle that waits there
    virtual std::int64_t BattleMap() const { return 0; }
    virtual bool IsPredicted() const { return false; }
    virtual std::string Hint() const { return {}; }  // which units do well there
    virtual ObjID Rated() const { return {}; }       // how well that was done before is told in stars; empty: it isn't
    virtual std::int64_t Load(const std::vector<Ptr<const HeroObj>>& /*heroes*/) const { return 0; }  // carried home
    virtual RelayAttacks Relays() const { return {}; }

    // Whether they may go: the first reason why not, then what the player is asked.
    std::optional<DepartureRefusal> Refuse(const SquadDeck& deck) const;
    virtual std::vector<std::string> Questions(const SquadDeck& /*deck*/) const { return {}; }
    virtual bool AsksHowLongToWait() const { return false; }
    // False: it couldn't be asked. The window closes by itself, or when the answer comes.
    virtual bool Send(GUI_SquadDepartureWindow& window, const SquadDeck& deck,
                      const DepartureChoices& choices) const = 0;

protected:
    virtual std::optional<DepartureRefusal> RefuseTarget() const { return {}; }  // it is gone
    virtual std::optional<DepartureRefusal> RefuseBattle() const { return {}; }  // it is taken, or not to be had now
};

// The strongest soldiers, vehicles and aircraft that wait on a battle's map, with their tier in Value1.
std::vector<ObjID> StrongestEnemies(std::int64_t battleMap);
// How a troop will do there, by the power of its units alone: a text key; empty when that can't be said.
std::string_view Predict(std::int64_t power, std::int64_t battleMap);
std::string MakeNeedHeroText(const std::vector<ObjID>& heroes);  // they have to come

}  // namespace game
