// Short notices that go by themselves.
#pragma once

namespace game {

class ToastMessage {
public:
    static void UpdateMessages();  // each frame
};

}  // namespace game
