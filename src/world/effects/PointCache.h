// A mesh whose movement was baked: a file says where each of its points is in each frame.
//     const auto cache = PointCache::Read(bytes, 0.01f);
#pragma once
#include <optional>
#include <span>
#include <string_view>
#include <vector>

#include "engine/Bound.h"

namespace game {
using namespace engine;

class PointCache {
public:
    static std::optional<PointCache> Read(std::string_view bytes, float scale);  // none: the data is damaged
    int FrameCount() const { return m_frames; }
    std::span<const Vec3> Frame(int frame) const;  // starts over after the last frame

private:
    int m_frames = 0;
    std::vector<Vec3> m_points;  // frame by frame
};

class PointCacheReader final : public Component {
public:
    Setting<std::string> pointCacheFilePath{"pointCacheFilePath"};  // among the program's own resources
    Setting<float> fps{"fps", 30};
    Setting<int> startFrame{"startFrame"};
    Setting<float> scale{"scale", 0.01f};
    std::span<const Vec3> Vertices() const;  // at this moment; none without a file
    void start() override;

private:
    PointCache m_cache;
    double m_start = 0;
};

}  // namespace game
