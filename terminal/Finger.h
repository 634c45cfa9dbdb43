// The player's finger: touches what he means as soon as it can be reached, unless something else has taken its place or
// it costs more by then. After a touch of a field or a slider, it enters his next line there.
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

    void Touch(const Thing& thing, std::string_view words);  // words: what the player typed to touch it
    void TryAgain();                     // in each frame: repeats a touch that hasn't got through yet
    bool Write(std::string_view typed);  // false: the player has touched no field or slider
    void TellToLeave(const Thing& thing);
    void TellGone();

    const std::string& Words() const { return m_touched.words; }
    double TouchedAt() const { return m_touched.at; }
    const std::string& Price() const { return m_price; }
    void ExpectPrice(std::string price) { m_price = std::move(price); }

private:
    bool IsTouched(const Thing& thing) const;  // it was the last thing that the player touched
    // These refuse a touch that the player may not mean any more, and tell him why.
    bool RefusesPrice(const Thing& thing);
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
        std::string name, place, words, subject;
        const engine::SceneObject* object = nullptr;  // only compared, never dereferenced
        std::optional<std::int64_t> price;
        double at = 0;
    } m_touched;
    std::optional<Thing> m_slider;  // moved by the player's next line
    std::string m_price;            // price on the last button, repeated when the game asks whether to pay
    std::string m_warning;          // warning of the last thing touched
    double m_wokenAt = 0;           // when a touch last brought hidden buttons back
};

}  // namespace game
