// The player's finger: it touches what he means as soon as that can be reached, but nothing that has become something
// else or costs more by then. What he has touched may take his next line, such as a field.
#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "terminal/Screen.h"

namespace game {

class Hearing;
class Seeing;
struct Turn;

class Finger {
public:
    Finger(Seeing& seeing, Hearing& hearing, Turn& turn) : m_seeing(seeing), m_hearing(hearing), m_turn(turn) {}

    void Touch(const Thing& thing, std::string_view words);  // which he has typed for it
    void TryAgain();                                         // in each frame, until it can be reached
    bool Write(std::string_view typed);                      // false: he has touched no field, and no slider
    void TellToLeave(const Thing& thing);
    void TellGone();

    const std::string& Words() const { return m_touched.words; }
    double TouchedAt() const { return m_touched.at; }
    const std::string& Price() const { return m_price; }
    void ExpectPrice(std::string price) { m_price = std::move(price); }

private:
    bool RefusesPrice(const Thing& thing);  // these in his place
    bool RefusesAnother(const Thing& thing);
    bool RefusesNewcomer(const Thing& thing);
    bool WakesScreen();
    void TellTouched(const Thing& thing);
    void TellMissed(const Thing& thing);
    void TellWritten(std::string_view typed, std::string_view before, std::string_view now,
                     const engine::SceneObject* field);

    Seeing& m_seeing;
    Hearing& m_hearing;
    Turn& m_turn;
    struct {
        std::string name, words, subject;
        const engine::SceneObject* object = nullptr;  // only compared
        std::optional<std::int64_t> price;
        double at = 0;
    } m_touched;
    std::optional<Thing> m_slider;  // which his next line moves
    std::string m_price;            // what the last button said that he may have to pay for
    std::string m_warning;          // which the last thing came with
    double m_wokenAt = 0;           // the screen
};

}  // namespace game
