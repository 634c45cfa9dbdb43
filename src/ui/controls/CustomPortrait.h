// A player's portrait: one of the game's own, or a picture that he has sent in.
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
    void SetInfo(std::uint64_t imageID);  // appears, and shows the picture once it is here
    void Deactivate() { object().setActive(false); }

private:
    void OnImage(engine::Texture* texture, const std::string& name);
    std::string m_shown;  // or awaited: the picture's name
};

namespace Util {

bool IsCustomPortrait(std::uint64_t imageID);
void SetPortraitRound(Sprite* portrait, CustomPortrait* custom, std::uint64_t imageID);  // 0: an empty frame

}  // namespace Util
}  // namespace game
