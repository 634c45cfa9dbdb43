// What the player hears: what comes of his touches without showing on the screen, and what happens by itself.
#pragma once
#include <functional>
#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "terminal/news/News.h"

namespace game {

struct Seen;
struct Turn;

class Hearing {
public:
    using Printer = std::function<void(const std::string& line)>;
    Hearing(Printer print, Turn& turn) : m_print(std::move(print)), m_turn(turn) {}

    void Print(std::string_view about, const std::vector<std::string>& words);
    void Tell(const std::string& news);  // what comes of a touch, or by itself
    void TellToWait(const Seen& seen);
    void TellStuck(bool isStuck);  // once, until he gets on

    // In each frame that is read
    bool TellNotices(const Seen& seen);  // true: there are new ones
    void TellNews(const Seen& seen, bool isAtHome);
    void TakeRefusal();
    void TellRefusal(bool isAtHome);  // unless the client says something of it

    const std::vector<std::string>& Notices() const { return m_notices; }
    bool HasRefusal() const { return !m_refusal.empty(); }
    std::string TakeWhyClosed() { return std::exchange(m_whyClosed, {}); }

private:
    Printer m_print;
    Turn& m_turn;
    std::vector<std::unique_ptr<News>> m_news = AllNews();
    std::vector<std::string> m_notices;  // the game's own, which he has before him
    std::set<std::string> m_posters;
    std::string m_whyClosed;  // a window, by itself, since he typed
    std::string m_refusal;    // of the server, which he hasn't heard yet
    double m_refusedAt = 0;
    std::string m_stuck;
};

}  // namespace game
