/*
 * Read turns the bytes of a recording into one flat list of points, and Frame cuts the part of a
 * single frame out of it. The reader component loads its file once at the start and then picks the
 * frame by the time that has passed. If loading fails, its cache stays empty and it has no
 * vertices.
 */
#include "world/effects/PointCache.h"

#include "core/ByteReader.h"
#include "core/QDebug.h"
#include "engine/Frame.h"
#include "engine/Named.h"
#include "engine/Resources.h"

namespace game {

static const Named<PointCacheReader> s_reader;

std::optional<PointCache> PointCache::Read(std::string_view bytes, float scale) {
    constexpr std::size_t kSignature = 12, kPoint = 3 * sizeof(float);
    ByteReader reader(bytes);
    reader.ReadBytes(kSignature);
    reader.Read<std::int32_t>();  // version
    const auto points = reader.Read<std::int32_t>();
    reader.Read<float>();  // first frame and frames per second of the recording
    reader.Read<float>();
    PointCache cache;
    cache.m_frames = reader.Read<std::int32_t>();
    if (points < 1 || cache.m_frames < 1) return {};
    // Checking the count against the bytes that are left keeps a damaged header from causing a
    // huge allocation. 100 points in 30 frames need 3000 * 12 = 36000 bytes.
    const auto count = static_cast<std::size_t>(points) * static_cast<std::size_t>(cache.m_frames);
    if (count > reader.Left() / kPoint) return {};
    cache.m_points.resize(count);
    for (Vec3& point : cache.m_points) {
        point.x = reader.Read<float>() * scale;
        point.z = reader.Read<float>() * scale;  // the second number in the file is the depth
        point.y = reader.Read<float>() * scale;
    }
    return cache;
}
std::span<const Vec3> PointCache::Frame(int frame) const {
    if (m_frames == 0) return {};
    const std::size_t points = m_points.size() / static_cast<std::size_t>(m_frames);
    // The frame must not be negative. With 30 frames, frame 65 is frame 5 again.
    return std::span(m_points).subspan(static_cast<std::size_t>(frame % m_frames) * points, points);
}

void PointCacheReader::start() {
    const auto file = byteResource(pointCacheFilePath.value);
    auto cache = file ? PointCache::Read(*file, scale) : std::nullopt;
    if (!cache) return QDebug::LogError("No point cache, or a damaged one: {0}", pointCacheFilePath.value);
    m_cache = std::move(*cache);
    m_start = frame().time;
    object().localRotation = angleAxis(180, {0, 1, 0});
}
std::span<const Vec3> PointCacheReader::Vertices() const {
    // With startFrame 10 and 30 fps, half a second after the start gives frame 25.
    return m_cache.Frame(startFrame + static_cast<int>((frame().time - m_start) * fps));
}

}  // namespace game
