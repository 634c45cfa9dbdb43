// An element of a treasure that the player has got for the first time. Each opening tells of one.
#pragma once
#include "engine/Animator.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_SecretsafeGet final : public PopupDisplay {
public:
    Bound<Sprite> m_sprElement{"m_sprElement"};
    Bound<Label> m_lblName{"m_lblName"};
    Bound<Animator> animator{""};

protected:
    void OnBuilt() override { Draws(&GUI_SecretsafeGet::ShowElement); }
    void OnOpened(const Param& param) override;
    void OnClosed(bool forced) override;

private:
    void ShowElement();
    std::uint64_t m_kind = 0;
};

}  // namespace game
