// Shows a player's portrait: one of the game's own, or a picture that the player has sent in.
//     Bound<Sprite> sprFace{"sprFace"};
//     Bound<CustomPortrait> portPlayer{"portPlayer"};
//     Util::SetPortraitRound(sprFace, portPlayer, user.ImageID);
#pragma once
#include <cstdint>
#include <string>

#include "engine/Bound.h"
#include "engine/Widgets.h"

namespace game {

class CustomPortrait final : public Component {
public:
    Bound<TextureWidget> m_PortraitTexture{""};
    void SetInfo(std::uint64_t imageID);  // makes it visible; the picture follows once it is downloaded
    void Deactivate();
    void onDestroy() override { LetGo(); }

private:
    void OnImage(engine::Texture* texture, const std::string& name);
    void LetGo();
    std::uint64_t m_imageID = 0;  // shown or awaited
};

namespace Util {

bool IsCustomPortrait(std::uint64_t imageID);
void SetPortraitRound(Sprite* portrait, CustomPortrait* custom, std::uint64_t imageID);  // 0: an empty frame

}  // namespace Util
}  // namespace game
