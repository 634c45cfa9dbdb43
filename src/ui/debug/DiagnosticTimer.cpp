/*
 * Compares two inventories of the textures that the scene's widgets use, one from the constructor
 * and one from the destructor. Take makes both, and Report matches them by the texture's address.
 * The time is read before Report runs, so the second walk through the scene isn't counted.
 */
#include "ui/debug/DiagnosticTimer.h"

#include <algorithm>
#include <vector>

#include "core/QDebug.h"
#include "engine/Widgets.h"

namespace game {

DiagnosticTimer::DiagnosticTimer(std::string title, Textures textures)
    : m_title(std::move(title)), m_textures(textures) {
    if (m_textures == Textures::Compared) m_before = Take();
}
DiagnosticTimer::~DiagnosticTimer() {
    if (!QDebug::LogGroup().EnableProfile) return;
    QDebug::LogForce("{0}: {1:F3} s", m_title, m_watch.seconds());
    if (m_textures == Textures::Compared) QDebug::LogForce("{0}", Report());
}

DiagnosticTimer::Inventory DiagnosticTimer::Take() {
    constexpr int kBytesOfPixel = 4;
    Inventory found;
    for (const engine::SceneObject* root : engine::rootObjects()) {
        for (const auto* widget : root->getAll<engine::TextureWidget>(true)) {
            const engine::Texture* const texture = widget->texture.get();
            if (!texture || texture->name.starts_with("d_")) continue;
            // The address is the key, so a texture that several widgets share is counted once. The
            // size assumes four bytes a pixel: 1024 x 512 gives 2,097,152. Widening the width
            // first keeps the product from overflowing an int.
            found[texture] = {texture->name, texture->slot(),
                              std::int64_t{texture->width} * texture->height * kBytesOfPixel};
        }
    }
    return found;
}
std::string DiagnosticTimer::Report() const {
    struct Line {
        std::int64_t bytes;
        std::string text;
    };
    std::vector<Line> lines;
    const auto add = [&](const Size& texture, std::int64_t change, std::string_view state) {
        lines.push_back(
            {texture.bytes, *Format(" {0}(Texture2D):  | InstID: {1} | Alloc: {2:N0}B({3:N0}B) | State: {4}\n",
                                    texture.name, texture.id, texture.bytes, change, state)});
    };
    const Inventory after = Take();
    std::int64_t total = 0;
    for (const auto& [texture, size] : after) {
        const auto old = m_before.find(texture);
        total += size.bytes;
        old == m_before.end() ? add(size, 0, "Added") : add(size, size.bytes - old->second.bytes, "Stay");
    }
    // A removed texture may no longer exist, so its line comes from the copied Size and the old
    // pointer is only compared, never followed.
    for (const auto& [texture, size] : m_before) {
        if (!after.contains(texture)) add(size, 0, "Removed");
    }
    // Textures of equal size keep their order, with the removed ones last.
    std::ranges::stable_sort(lines, std::ranges::greater(), &Line::bytes);
    std::string report = "++++ Texture2D Inspect: " + m_title + "\n";
    for (const Line& line : lines) report += line.text;
    return report +
           *Format("++++ Total  {0} objs  {1:N0} KB\n==============================", lines.size(), total / 1024);
}

}  // namespace game
