// Phrases that players often write in the chat, translated beforehand.
#pragma once
#include "data/tables/base/CLIENT_AUTO_TRANSLATION_INFO.h"

namespace game {

class CLIENT_AUTO_TRANSLATION_INFO final : public gen::CLIENT_AUTO_TRANSLATION_INFO {
public:
    // The phrase in the player's language; empty if the table doesn't have the phrase or the language.
    std::string_view GetPreTrans(std::string_view phrase) const;
};

}  // namespace game
