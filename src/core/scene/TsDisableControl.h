// Calls back once when its object is disabled, then removes itself.
#pragma once
#include "engine/Callable.h"
#include "engine/SceneObject.h"

namespace game {

class TsDisableControl final : public engine::Component {
public:
    void SetCallBack(engine::Callable<void()> callback) { m_callback = std::move(callback); }
    void onDisable() override;

private:
    engine::Callable<void()> m_callback;
};

}  // namespace game
