// Submits an input's text not only when it is entered, but also when the player goes on to something else.
//     SubmitWhenLeft::Listen(*inputKind, {this, &GUI_X::OnKind});
#pragma once
#include "engine/Callable.h"
#include "engine/Widgets.h"

namespace game {

class SubmitWhenLeft final : public engine::Component, public engine::TouchListener {
public:
    static void Listen(engine::Input& input, const engine::Callable<void()>& callback) {
        input.onSubmit.add(callback);
        input.object().getOrAdd<SubmitWhenLeft>();
    }
    void touchSelected(bool selected) override {
        if (!selected) object().getOrAdd<engine::Input>().submit();
    }
};

}  // namespace game
