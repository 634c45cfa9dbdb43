// What becomes of each content of the player's first data.
#pragma once
#include "core/EnumsFwd.h"

namespace game {
namespace proto {
struct INFO_BASE;
}

struct ContentStep {
    EnumUserContents content;
    void (*Load)(const proto::INFO_BASE& data);  // throws when the server left out what must be there
};

const ContentStep* FindContentStep(EnumUserContents content);  // null for one that nobody knows

}  // namespace game
