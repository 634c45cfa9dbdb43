// What happens to the player without a word of the game, such as soldiers who are ready: each kind of it remembers how
// things were, and tells what has become of them. One more is a class in the file of its subject, and a name in the
// list at its end.
#pragma once
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace game {

struct Listener {
    const std::vector<std::string>& notices;  // the game's own, which he reads just now
    int window;                               // in front of him
    bool isAtHome;                            // in his base, or on the field map
    std::string& whyClosed;                   // a window, by itself, since he typed
    std::function<void(const std::string& news)> tell;

    bool Reads(std::string_view notice) const;
};

class News {
public:
    virtual ~News() = default;
    virtual void Update(const Listener& player) = 0;
};

std::vector<std::unique_ptr<News>> AllNews();

// For each subject.
using NewsMaker = std::unique_ptr<News> (*)();
template <class T>
std::unique_ptr<News> Make() {
    return std::make_unique<T>();
}
extern const std::vector<NewsMaker> kFieldNews, kGuildNews, kBaseNews, kBattlesNews, kTroopsNews, kPlayerNews;

bool HasData();  // after a lost connection all that is his seems to be gone for a while

}  // namespace game
