// How each content of the player's initial data gets into the model.
#pragma once
#include "core/EnumsFwd.h"

namespace game {
namespace proto {
struct INFO_BASE;
}

struct ContentStep {
    EnumUserContents content;
    void (*Load)(const proto::INFO_BASE& data);  // a missing list is empty; a missing record stays as it is
};

const ContentStep* FindContentStep(EnumUserContents content);  // null: unknown content

}  // namespace game
