// What each player has ordered, with the time. Who comes back lives through it again and so finds everything as he left
// it, whatever the parts of this server keep of it:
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
    // Raise it with a change that would make something else of what was ordered before: such games begin anew.
    static constexpr int kVersion = 2;

    explicit Diary(std::string folder = {}) : m_folder(std::move(folder)) {}  // without one it ends with the server

    void Add(std::int64_t userID, const Deed& deed);
    std::vector<Deed> Of(std::int64_t userID) const;
    bool HasOther(std::int64_t userID) const;  // a game of another version, which is kept beside

private:
    std::string File(std::int64_t userID) const;

    std::string m_folder;
    mutable std::mutex m_mutex;
    std::map<std::int64_t, std::string> m_lines;  // "time request message", when there is no folder
};

}  // namespace peer
