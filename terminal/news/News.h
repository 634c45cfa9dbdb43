// Tells the player what the game doesn't put into words, such as that soldiers are ready. Each kind of news remembers
// how things were, and tells what has changed. To add one, write a class in the file of its subject, and add its name
// to the list at the end of that file.
#pragma once
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace game {

struct Listener {
    const std::vector<std::string>& notices;  // the game's own notices that are on the screen
    int window;                               // the window in front of the player
    bool isAtHome;                            // in the base, or on the field map
    std::string& whyClosed;                   // to set: why a window has closed by itself since the player's last line
    std::function<void(const std::string& news)> tell;

    bool Reads(std::string_view notice) const;
};

class News {
public:
    virtual ~News() = default;
    virtual void Update(const Listener& player) = 0;
};

std::vector<std::unique_ptr<News>> AllNews();

// Each subject has a list of functions that make its news.
using NewsMaker = std::unique_ptr<News> (*)();
template <class T>
std::unique_ptr<News> Make() {
    return std::make_unique<T>();
}
extern const std::vector<NewsMaker> kFieldNews, kGuildNews, kBaseNews, kBattlesNews, kTroopsNews, kPlayerNews;

bool HasData();  // false for a while after a lost connection, when the player seems to own nothing

}  // namespace game
