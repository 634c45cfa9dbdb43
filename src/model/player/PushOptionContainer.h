// Which notifications the player wants while he isn't playing: numbers of the options in COMMON_NOTIFICATION_INFO.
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
    static constexpr int PUSH_OPTION_ALL = 1;  // stands for all options
    static constexpr int PUSH_OPTION_NIGHT = 2, PUSH_OPTION_AD = 9;

    static Ptr<PushOptionContainer> New() { return std::make_shared<PushOptionContainer>(); }

    void SetData(const proto::INFO_ENVIRONMENT& data);
    const std::vector<int>& GetPushOptionList() const { return m_pushOptionList; }
    void ChangePushOption(int option, bool onOff);  // also tells the server

private:
    std::vector<int> m_pushOptionList;  // in the order in which they were switched on
};

}  // namespace game
