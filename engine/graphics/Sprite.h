#pragma once

#include <array>
#include <span>
#include <vector>

#include "engine/graphics/Texture.h"

struct AtlasSprite;

/// A picture: `Load<Sprite>("hud/jump")`. All lengths are known without a graphics context and none depends
/// on how finely it was drawn.
class Sprite : public Asset {
public:
    Sprite(const AtlasSprite& source, Texture& texture);
    /// All of a texture, for pictures made at run time.
    explicit Sprite(Texture& texture, float pixelsPerUnit = 100);

    /// In picture units.
    Vector2 size() const { return m_size; }
    /// Picture units to a world unit.
    float pixelsPerUnit() const { return m_pixelsPerUnit; }
    /// In world units.
    Vector2 worldSize() const { return m_size / m_pixelsPerUnit; }
    /// The point that lies on the object's place, as fractions from the lower left corner.
    Vector2 pivot() const { return m_pivot; }
    /// What a sliced picture keeps at its sides, in picture units: min is left and bottom, max right and top.
    const Box& border() const { return m_border; }
    bool hasBorder() const { return m_border != Box{{0, 0}, {0, 0}}; }

    /// What is drawn: corners in world units from the pivot, without an empty rim, and where they lie on the
    /// texture. Lower left, upper left, upper right, lower right.
    const std::array<Vector2, 4>& corners() const { return m_corners; }
    const std::array<Vector2, 4>& textureCorners() const { return m_textureCorners; }
    /// The drawn part in picture units from the lower left corner.
    const Box& drawn() const { return m_drawn; }
    /// Its pieces in the same units. Large pictures have many, none of them empty.
    struct Part {
        Box box;
        bool hides;  ///< Nothing shines through.
    };
    const std::vector<Part>& parts() const { return m_parts; }
    /// Nothing shines through anywhere.
    bool isSolid() const { return m_parts.size() == 1 && m_parts[0].hides; }
    /// The drawn part on the texture.
    Box onTexture() const { return {m_textureCorners[0], m_textureCorners[2]}; }
    /// Where a point given in picture units lies on the texture.
    Vector2 ToTexture(Vector2 point) const;

    Texture& texture() const { return *m_texture; }

    /// The textures of a group, for example "fight"; "offer-*" stands for all groups that begin so.
    static std::vector<Texture*> PagesOf(std::string_view group);

private:
    void PlaceCorners();

    Texture* m_texture;
    Vector2 m_size;
    float m_pixelsPerUnit;
    Vector2 m_pivot;
    Box m_border;
    Box m_drawn;
    std::vector<Part> m_parts;
    std::array<Vector2, 4> m_corners;
    std::array<Vector2, 4> m_textureCorners;
};
