#pragma once

#include <vector>

#include "engine/graphics/Gpu.h"
#include "engine/graphics/Painter.h"

/// Gathers triangles and hands them to the graphics driver in as few calls as their order allows.
class BatchPainter final : public Painter {
public:
    /// `toPicture` carries the world to -1 to 1 across the picture.
    void Begin(const Camera* camera, const Matrix& toPicture);
    /// Sends out what was gathered since the last time.
    void Finish();

    using Painter::Draw;
    void Draw(std::span<const Corner> corners, std::span<const uint16_t> triangles, const Paint& paint,
              const Matrix& place) override;
    void Clip(const Box* box, const Matrix& axes) override;
    void Fade(float alpha) override { m_fade = alpha; }
    const Camera* camera() const override { return m_camera; }

    int calls() const { return m_calls; }
    int cornersDrawn() const { return m_cornersDrawn; }
    void ResetCounts() { m_calls = m_cornersDrawn = 0; }

private:
    void BeginBatch(const Paint& paint);
    void Add(const Corner& corner, const Matrix& toPicture, const Paint& paint);
    void DrawClipped(std::span<const Corner> corners, std::span<const uint16_t> triangles, const Paint& paint,
                     const Matrix& toBox);

    const Camera* m_camera = nullptr;
    Matrix m_toPicture;
    bool m_isClipping = false;
    Box m_clip;
    Matrix m_clipAxes;
    Matrix m_toClip;
    float m_fade = 1;

    std::vector<Gpu::Vertex> m_vertices;
    std::vector<uint32_t> m_triangles;
    std::vector<Gpu::Batch> m_batches;
    int m_calls = 0;
    int m_cornersDrawn = 0;
};
