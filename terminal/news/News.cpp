/*
 * Makes one object of each listed kind of news, and answers two questions that they ask before
 * they speak.
 */
#include "terminal/news/News.h"

#include <algorithm>

#include "app/StageManager.h"
#include "core/events/GameEventHandler.h"

namespace game {

bool Listener::Reads(std::string_view notice) const {
    // Only a whole notice counts, not one that merely contains the text.
    return std::ranges::find(notices, notice) != notices.end();
}

std::vector<std::unique_ptr<News>> AllNews() {
    std::vector<std::unique_ptr<News>> all;
    for (const auto* const subject :
         {&kFieldNews, &kGuildNews, &kBaseNews, &kBattlesNews, &kTroopsNews, &kPlayerNews}) {
        for (const NewsMaker make : *subject) all.push_back(make());
    }
    return all;
}

bool HasData() {
    return StageManager::IsInGame() && !GameEventHandler::Instance().Updater().skipUpdate;
}

}  // namespace game
