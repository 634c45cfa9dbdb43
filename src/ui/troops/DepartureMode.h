// What the departure window shows and asks for one kind of departure, and how it sends the squads. A new kind needs a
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
    enum class Backdrop { None, World, Full };  // World: the world stays in view
    enum class Portrait { None, Person, Building };

    std::string name = {}, difficulty = {};
    std::int32_t level = 0;  // 0: no level is shown
    bool isEnemy = true;
    Portrait portrait = Portrait::None;
    std::string sprite = {};
    Backdrop backdrop = Backdrop::None;
    ObjID view = {};      // what the camera turns to: a field object or a district; empty: the camera stays
    ObjID followed = {};  // a march that the camera follows from then on
};

struct DepartureRefusal {
    enum class How { Toast, Box, Leave };  // Leave: the target is gone, so the window closes
    std::string text;
    How how = How::Toast;
};

struct DepartureChoices {
    std::int32_t troopSkinKind = 0;
    std::int32_t relayKind = 0;  // 0: the troop fights once
    std::int32_t rallyWaitTime = 0;
    bool rallyStartsItself = false;
};

class DepartureMode {
public:
    static std::unique_ptr<DepartureMode> Of(const SquadDeparture& departure);  // null: this window doesn't support it
    virtual ~DepartureMode() = default;

    virtual std::string_view Title() const { return "COMMON_UNIT_SLOT_BATTLE_MOVE"; }
    virtual std::string_view Button() const { return "COMMON_UI_FIELD_RESOURCE_BUTTON_ATTACK"; }
    virtual bool IsPeaceful() const { return false; }  // a green button, without a price
    virtual DeckRules Rules() const = 0;
    virtual std::string LockText(int place, bool isNotice) const;  // on a locked place; isNotice: for a tap on it
    virtual DepartureTarget Target() const = 0;
    virtual ObjID Content() const = 0;  // key under which the player's choices are saved; empty: they aren't

    // The battle at the target
    virtual std::int64_t BattleMap() const { return 0; }
    virtual bool IsPredicted() const { return false; }
    virtual std::string Hint() const { return {}; }  // which units do well in it
    virtual ObjID Rated() const { return {}; }       // content whose earlier result is shown in stars; empty: none
    // How much these heroes can carry home.
    virtual std::int64_t Load(const std::vector<Ptr<const HeroObj>>& /*heroes*/) const { return 0; }
    virtual RelayAttacks Relays() const { return {}; }

    // Whether the squads may leave: Refuse gives the first reason against it, Questions what the player has to confirm.
    std::optional<DepartureRefusal> Refuse(const SquadDeck& deck) const;
    virtual std::vector<std::string> Questions(const SquadDeck& /*deck*/) const { return {}; }
    virtual bool AsksHowLongToWait() const { return false; }
    // False: the request couldn't be sent. The caller needn't close the window; that happens here or after the answer.
    virtual bool Send(GUI_SquadDepartureWindow& window, const SquadDeck& deck,
                      const DepartureChoices& choices) const = 0;

protected:
    virtual std::optional<DepartureRefusal> RefuseTarget() const { return {}; }  // the target is gone
    virtual std::optional<DepartureRefusal> RefuseBattle() const { return {}; }  // its battle isn't possible now
};

// The strongest enemy soldiers, vehicles and aircraft on a battle's map, with their tier in Value1.
std::vector<ObjID> StrongestEnemies(std::int64_t battleMap);
// The text key for how a troop will do on this map, judged by its units' power alone. Empty: it can't be told.
std::string_view Predict(std::int64_t power, std::int64_t battleMap);
std::string MakeNeedHeroText(const std::vector<ObjID>& heroes);  // says that these heroes are required

}  // namespace game
