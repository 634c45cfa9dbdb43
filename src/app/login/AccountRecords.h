// Small records that come with account screens and from the publisher's web answers.
#pragma once
#include <cstdint>
#include <string>

#include "core/text/JsonRecord.h"

namespace game {

struct TransServerProperty {  // what it takes to move to another server
    std::int64_t Base = 0, BattlePower = 0, Ranking = 0;
    JSON_RECORD(Base, BattlePower, Ranking)
};
struct ErrorResult {
    std::string errorType;
    int errorCode = 0;
    JSON_RECORD(errorType, errorCode)
};
struct PolicyURLInfo {
    std::string url;
    JSON_RECORD(url)
};

}  // namespace game
