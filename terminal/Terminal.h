// What ./run shows: the game as a player reads it, printed once it has settled, and everything that he can touch under
// a number that keeps its meaning until he has typed.
//     Terminal terminal([](const std::string& line) { std::cout << line << std::endl; });
//     terminal.Update();    // after each frame
//     terminal.Press("3");
#pragma once
#include <functional>
#include <map>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "terminal/ClientChanges.h"
#include "terminal/Screen.h"

namespace game {

class Terminal {
public:
    using Printer = std::function<void(const std::string& line)>;
    explicit Terminal(Printer print) : m_print(std::move(print)), m_changes(m_print) {}

    void Update();  // after each frame
    // The number or the words of a thing, or a command; "help" tells which there are.
    void Press(std::string_view typed);
    bool Offers(
        std::string_view thing) const;  // it can be touched, and what the last touch has brought is on the screen
    bool IsAtHome() const { return m_isAtHome; }
    bool IsAsking() const;    // a window waits for a touch
    bool HasChoices() const;  // which it may also leave alone, as in the home base
    double SecondsWithoutChange() const { return m_changes.SecondsSinceLast(); }

private:
    using Lines = std::vector<std::string>;
    struct Command {
        std::string_view name, arguments, help;
        void (Terminal::*run)(std::string_view arguments);
    };
    static const Command kCommands[];

    // Words between which a line may break; the next one begins below the first.
    static void Put(Lines& lines, std::string_view about, const std::vector<std::string>& words);
    void Print(std::string_view about, const std::string& text);
    void Tell(const std::string& news);  // what comes of a touch, or by itself

    Lines Draw();                                   // gives numbers to what has none yet
    std::size_t PlaceOf(const Thing& thing) const;  // among those that are offered; behind them where it is new
    std::string Numbered(const Thing& thing);
    void ShowScreen();
    void ShowAll();
    void KeepOffered();
    bool ShowChangedNumbers();
    void TakeRefusal();
    void TellRefusal();
    void TellNews();
    void TellWays();
    void TellAttacks();
    void TellFound();
    void TellHideouts();
    void TellGuildBuildings();
    void TellAlliance();
    void TellBase();
    void TellCastle();
    void TellFight();
    void TellSoldiers();
    void TellMissiles();
    void TellFactory();
    void TellTactics();
    void TellShots();
    void TellBurst();
    void TellRaid();
    void TellGiftOfDay();
    void TellMissions();
    void TellItems();
    void TellSupplies();
    void TellMails();
    void CheckHome();
    void CheckStuck();

    void Touch(const Thing& thing);
    void TellWritten(std::string_view typed, std::string_view before, std::string_view now,
                     const engine::SceneObject* field);
    bool IsAnotherNow(const Thing& thing) const;
    bool StoodThereBefore(const Thing& thing) const;  // in a window that lies below
    void TellToLeave(const Thing& thing);
    bool IsDearerNow(const Thing& thing) const;
    bool RefusesPrice(const Thing& thing);                      // in his place
    const std::string* FindGrey(std::string_view words) const;  // what is there, but can't be touched
    void SeekWords();
    bool LeafTo(std::string_view words);
    void TryTouch();
    void TellToWait();
    bool WakesScreen();  // it has touched it, and waits for what comes
    const Thing* Find(std::string_view words) const;
    const Thing* FindNumber(std::size_t number) const;
    const Thing* FindRow(const Thing& offered) const;  // where it is by now; none: it is gone, or in no row
    void Help(std::string_view);
    void Look(std::string_view);
    void ShowAgain();      // once what comes of it is there
    bool HasCome() const;  // a window by itself, which he hasn't seen yet
    void Back(std::string_view);
    void Buy(std::string_view product);
    void Details(std::string_view);
    void Listen(std::string_view);
    void ShowExample(std::string_view words);

    Printer m_print;
    ClientChanges m_changes;
    Seen m_seen;
    std::vector<Thing> m_offered;        // by number
    std::vector<Thing> m_offeredBefore;  // in the same window, before the last touch there
    struct Offer {
        std::string title;  // of the window
        std::vector<Thing> things;
    };
    std::map<int, Offer> m_offeredIn;  // by the window in front: the main screen, and what lay above it
    std::optional<Thing> m_wanted;     // what he touches, until it can be reached
    std::optional<Thing> m_again;      // what he has touched, as long as nothing came of it
    bool m_isWantedAgain = false;      // soon after the last time
    std::string m_sought;              // words that nothing has yet
    std::optional<Thing> m_slider;     // which his next line moves
    engine::Vec3 m_place;              // in the middle of the view
    Lines m_shown;
    std::string m_shownPlace;                                  // whose main screen that was
    std::string m_shape, m_shownShape, m_front, m_shownFront;  // all but the numbers; which windows lie in front
    std::string m_numbers;                                     // the shape with them
    double m_changedAt = 0, m_frontChangedAt = 0, m_typedAt = 0, m_touchedAt = 0, m_refusedAt = 0, m_toastEnd = 0,
           m_wokenAt = 0, m_numbersChangedAt = 0, m_renumberedAt = 0;
    std::optional<double> m_goneAt;    // a window, by itself
    TimeSpan m_sentBefore{};           // the last request when he typed or touched
    std::string m_unread;              // what lay before him when he touched, if he wasn't shown it yet
    std::string m_touched, m_subject;  // the last thing, and what he had in front of him when he saw it last
    std::string m_touchedWords;        // which he typed for it
    const engine::SceneObject* m_touchedObject = nullptr;  // only compared
    std::string m_price;                                   // what the last button said that he may have to pay for
    std::optional<std::int64_t> m_touchedPrice;            // and what the last thing cost when he touched it
    std::string m_touchedSubject;                          // what he had there when he touched it
    std::string m_warning;                                 // which the last thing came with
    std::string m_whyNothing;                              // comes of what he has typed, if nothing else does
    bool m_isAwaited = true;                               // he has typed, and wants to see what comes of it
    bool m_isRenumbered = true;
    bool m_isSettled = false;
    int m_playingIn = 0;             // the window in front when nothing may be touched
    int m_shownWindow = 0;           // which he has seen in front, or knows of
    int m_numberedWindow = 0;        // in front when numbers were given anew
    int m_cameWindow = 0;            // another one that he was told of
    bool m_isLooking = false;        // he wants to see what there is, even if it isn't complete
    bool m_isLeaving = false;        // what he has touched, once it is there
    bool m_isToldOfLeaving = false;  // where "back" leads, since he typed anything else
    bool m_hasHeard = false;         // of something since he typed
    bool m_isToldToWait = false;     // until there is something to touch again
    bool m_isToldOfRest = false;     // how he sees again what he has read
    bool m_isShownEarly = false;     // a window that still played something, which may change what it shows
    bool m_isShownInFlight = false;  // before its counters had what he has won
    Lines m_news;
    std::set<std::string> m_posters;
    struct March {
        std::string way;
        std::int32_t hero = 0;          // who leads it
        std::set<std::string> members;  // who have come to his joint attack
    };
    std::map<std::string, March, std::less<>> m_marches;  // his own, by their ids
    std::set<ObjID> m_attacks;                            // on him, by others
    std::map<std::uint64_t, int> m_guildBuildings;        // their levels
    std::optional<std::string> m_base;                    // where it stands
    int m_castle = 0;                                     // its level
    std::optional<bool> m_isCastleRead;                   // the window that tells of a new one, while it is open
    std::optional<ObjID> m_leader;                        // of his guild: another one
    ObjID m_found;                                        // by his radar
    std::optional<std::set<ObjID>> m_hideouts;            // the same
    std::string m_fight, m_stuck, m_refusal;
    int m_skills = 0;                // that were used in the fight
    bool m_isSkillOnItsWay = false;  // the last of them
    std::int64_t m_enemiesLeft = 0;  // percent of their health
    std::map<std::uint64_t, std::int64_t> m_soldiers;
    std::optional<std::int64_t> m_missiles;   // once they are known
    bool m_isFactoryWorking = false;          // whose window is open
    std::set<std::uint64_t> m_lockedTactics;  // while he learns another one
    std::string m_closed;                     // why a window has closed by itself since he typed
    struct Range {                            // where the sniper shoots
        std::int64_t bullets = 0, targets = 0, hitPoints = 0;
    };
    std::optional<Range> m_range;
    struct Burst {                   // of the machine gun
        int bullets = 0, kills = 0;  // now, and before it
        double firedAt = 0;
    };
    std::optional<Burst> m_burst;
    std::ptrdiff_t m_missionsOver = 0;                                         // secret ones, with their reward
    bool m_isRaidOn = false;                                                   // of his guild
    bool m_isGiftOpen = false;                                                 // that of the day
    std::set<std::uint64_t> m_mails;                                           // that he was told of
    std::optional<std::map<std::uint64_t, std::int64_t>> m_items, m_supplies;  // once they are known
    int m_level = 0;                                                           // the commander's
    double m_enteredAt = 0;                                                    // the game
    std::int64_t m_gems = 0;                                                   // these come from the web, and later
    bool m_isAtHome = false;
};

}  // namespace game
