// What becomes of each content of the player's first data.
#pragma once
#include "core/EnumsFwd.h"

namespace game {
namespace proto {
struct INFO_BASE;
}

struct ContentStep {
    EnumUserContents content;
    void (*Load)(const proto::INFO_BASE& data);  // what the server left out stays as it is
};

const ContentStep* FindContentStep(EnumUserContents content);  // null for one that nobody knows

}  // namespace game
