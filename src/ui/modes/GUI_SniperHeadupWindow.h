// Shows marks over the sniper's targets, one for each kind. Touching a mark moves the view to its target.
#pragma once
#include <map>
#include <optional>
#include <utility>

#include "ui/buttons/UIButtonEx.h"
#include "ui/controls/CustomPortrait.h"
#include "ui/system/WindowDisplay.h"
#include "world/modes/SniperViewManager.h"

namespace game {

class SniperHeadUpIcon final : public Component {
public:
    Bound<Sprite> m_Sprite_Icon{"m_Sprite_Icon"};
    Bound<CustomPortrait> m_CustomIcon{"m_CustomIcon"};
    Bound<UIButtonEx> m_btn_Click{"m_btn_Click"};

    void Show(const SniperViewManager::Mark& mark);

private:
    using Drawn = std::pair<std::int64_t, std::optional<std::uint64_t>>;  // user id, and portrait of a guild member
    Drawn m_drawn{-1, {}};
};

class GUI_SniperHeadupWindow final : public WindowDisplay {
public:
    SniperHeadUpIcon* Icon(std::int64_t kind) const;  // null while it isn't shown

protected:
    void OnLoop() override;
    void OnClosed(bool forced) override;

private:
    SniperHeadUpIcon& Make(std::int64_t kind);
    std::map<std::int64_t, Ref<SniperHeadUpIcon>> m_icons;
};

}  // namespace game
