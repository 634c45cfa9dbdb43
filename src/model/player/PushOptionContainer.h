// Of what the player wants to be told while he doesn't play: numbers of COMMON_NOTIFICATION_INFO's options.
#pragma once
#include <vector>

#include "core/Ptr.h"
#include "core/events/GameEventLock.h"

namespace game {
namespace proto {
struct INFO_ENVIRONMENT;
}

class PushOptionContainer final : public GameEventLock {
public:
    static constexpr int PUSH_OPTION_ALL = 1;  // stands for all of them
    static constexpr int PUSH_OPTION_NIGHT = 2, PUSH_OPTION_AD = 9;

    static Ptr<PushOptionContainer> New() { return std::make_shared<PushOptionContainer>(); }

    void SetData(const proto::INFO_ENVIRONMENT& data);
    const std::vector<int>& GetPushOptionList() const { return m_pushOptionList; }
    void ChangePushOption(int option, bool onOff);  // the server learns of it at once

private:
    std::vector<int> m_pushOptionList;  // in the order in which they were switched on
};

}  // namespace game
