// Phrases that players often write in the chat, translated beforehand.
#pragma once
#include "data/tables/base/CLIENT_AUTO_TRANSLATION_INFO.h"

namespace game {

class CLIENT_AUTO_TRANSLATION_INFO final : public gen::CLIENT_AUTO_TRANSLATION_INFO {
public:
    // In the language that the player reads; empty when the phrase, or the language, isn't among them.
    std::string_view GetPreTrans(std::string_view phrase) const;
};

}  // namespace game
