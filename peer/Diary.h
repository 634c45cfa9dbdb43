// Keeps what each player has ordered, with the time. When a player comes back, the server replays these orders and so
// restores his game. No other part of the server has to save anything.
//     for (const Deed& deed : diary.Of(userID)) …
#pragma once
#include <cstdint>
#include <map>
#include <mutex>
#include <span>
#include <string>
#include <vector>

#include "net/ePACKET_ID.h"

namespace peer {

struct Deed {
    std::int64_t time = 0;  // milliseconds since 1970
    game::ePACKET_ID request{};
    std::vector<std::uint8_t> message;
};

class Diary {
public:
    // Raise this with every change after which earlier orders would bring less: games of older versions begin anew.
    static constexpr int kVersion = 2;

    explicit Diary(std::string folder = {}) : m_folder(std::move(folder)) {}  // without one, it ends with the server

    void Add(std::int64_t userID, const Deed& deed);
    std::vector<Deed> Of(std::int64_t userID) const;
    std::int64_t Begin(std::int64_t userID) const;  // time of the first deed; 0: there is none
    bool HasOther(std::int64_t userID) const;       // whether a game of another version is kept, too

private:
    std::string File(std::int64_t userID) const;

    std::string m_folder;
    mutable std::mutex m_mutex;
    std::map<std::int64_t, std::string> m_lines;  // without a folder: "time request message" lines
};

}  // namespace peer
