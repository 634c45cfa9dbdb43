/*
 * Remembers at awake where the pieces of the frame stand and how large they are, then moves and
 * shrinks them from there by the given distance. Since SetRescale starts from the remembered
 * values, repeated calls don't add up, and 0 cells brings the first look back.
 */
#include "world/field/FieldGlobalAreaScale.h"

#include "engine/Renderer.h"

namespace game {

void FieldGlobalAreaScale::awake() {
    const auto take = [this](const Links<SceneObject>& side, Vec3 inwards) {
        for (const auto& piece : side) {
            if (piece) m_pieces.push_back({piece, piece->localPosition, piece->localScale, inwards});
        }
    };
    take(UpSide, {0, 1, 0}), take(DownSide, {0, -1, 0}), take(LeftSide, {1, 0, 0}), take(RightSide, {-1, 0, 0});
    if (OutsideCloud) m_cloudPosition = OutsideCloud->localPosition, m_cloudScale = OutsideCloud->localScale;
}
void FieldGlobalAreaScale::SetRescale(float cells) {
    // With a factor of 1, 10 cells give 1 - 0.002 * 10 = 0.98. A larger factor shrinks less, and 0
    // is not allowed.
    const auto scale = [cells](float factor) { return 1 - 0.002f / factor * cells; };
    const float line = scale(outLineScaleFactor), cloud = scale(outsideCloudScaleFactor);
    for (const Piece& piece : m_pieces) {
        if (!piece.object) continue;
        const bool isLine = piece.object->name.find("Line") != std::string::npos;
        piece.object->localPosition = piece.position + piece.inwards * cells;
        // Pieces shrink along their own y axis alone.
        piece.object->localScale = piece.scale * Vec3(1, isLine ? line : scale(messageScaleFactor), 1);
    }
    if (OutsideCloud) {
        OutsideCloud->localPosition = m_cloudPosition + outsideCloudPositionFactor.value * cells;
        OutsideCloud->localScale = m_cloudScale * Vec3(cloud, cloud, 1);
    }
    globalShaderValues["_GFieldGlobalAreaScale"] = line;
}

}  // namespace game
