// Tells the player what the screen doesn't show: what has come of a touch, and what happens by itself.
#pragma once
#include <functional>
#include <map>
#include <memory>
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
    void Tell(const std::string& news);  // news, which may be the answer to a touch
    void TellToWait(const Seen& seen);
    void TellStuck(bool isStuck);  // only once, until the client gets on

    // Called as frames pass
    bool TellNotices(const Seen& seen);  // true: there are new ones
    void TellNews(const Seen& seen, bool isAtHome);
    void TakeRefusal();
    void TellRefusal(bool isAtHome);  // unless the client has said something about it

    const std::vector<std::string>& Notices() const { return m_notices; }
    bool HasRefusal() const { return !m_refusal.empty(); }
    bool IsServerSilent() const;  // hasn't answered yet what the player's touch has requested
    bool HasLoggedIn() const;     // since the player's touch, because the connection was lost
    std::string TakeWhyClosed() { return std::exchange(m_whyClosed, {}); }

private:
    Printer m_print;
    Turn& m_turn;
    std::vector<std::unique_ptr<News>> m_news = AllNews();
    std::vector<std::string> m_notices;       // the game's own notices that are on the screen
    std::map<std::string, double> m_posters;  // with the time when each was last seen
    std::string m_whyClosed;                  // why a window has closed by itself since the player's last line
    std::string m_refusal;                    // by the server; the player hasn't been told yet
    double m_refusedAt = 0;
    std::string m_stuck;
};

}  // namespace game
