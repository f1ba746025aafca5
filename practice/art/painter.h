#pragma once

#include <algorithm>
#include <vector>

#include "platform/pixels.h"

/// A small drawing kit: shapes with smooth edges, gradients and outlines, measured in game units and painted
/// at any number of pixels a unit.
namespace practice {

struct Point {
    float x = 0, y = 0;
};

struct Colour {
    float red = 0, green = 0, blue = 0, alpha = 1;
};

constexpr Colour rgb(int value, float alpha = 1) {
    return {static_cast<float>(value >> 16 & 255) / 255, static_cast<float>(value >> 8 & 255) / 255,
            static_cast<float>(value & 255) / 255, alpha};
}

constexpr Colour mix(Colour from, Colour to, float share) {
    return {from.red + (to.red - from.red) * share, from.green + (to.green - from.green) * share,
            from.blue + (to.blue - from.blue) * share, from.alpha + (to.alpha - from.alpha) * share};
}

constexpr Colour faded(Colour colour, float alpha) {
    return {colour.red, colour.green, colour.blue, colour.alpha * alpha};
}
constexpr Colour lighter(Colour colour, float share = 0.3f) {
    return mix(colour, {1, 1, 0.94f, colour.alpha}, share);
}
constexpr Colour darker(Colour colour, float share = 0.25f) {
    return mix(colour, {0.16f, 0.10f, 0.20f, colour.alpha}, share);
}

/// Closed outlines; where they overlap they unite. Holes are cut out of what lies around them.
struct Shape {
    struct Outline {
        std::vector<Point> points;
        bool hole = false;
    };
    std::vector<Outline> outlines;

    Shape& add(const Shape& other);
    Shape& cut(const Shape& hole);
    Shape moved(float dx, float dy) const;
    Shape scaled(float factorX, float factorY, Point centre = {}) const;
    Shape turned(float degrees, Point centre = {}) const;  ///< clockwise
    Shape mirrored(float axisX) const;                     ///< left becomes right
};

Shape box(float x, float y, float width, float height);
Shape roundBox(float x, float y, float width, float height, float radius);
Shape ellipse(float x, float y, float radiusX, float radiusY);  ///< around x, y
Shape circle(float x, float y, float radius);
Shape ring(float x, float y, float radius, float width);
Shape polygon(std::vector<Point> points);
Shape blob(const std::vector<Point>& points);  ///< a soft closed curve through the points
Shape star(float x, float y, int tips, float outerRadius, float innerRadius, float degrees = 0);
Shape line(const std::vector<Point>& points, float width);         ///< with round ends and joints
Shape curve(const std::vector<Point>& points, float width);        ///< a soft line through the points
Shape limb(Point from, float widthFrom, Point to, float widthTo);  ///< a line that grows thinner or thicker
Shape petal(Point root, Point tip, float width);                   ///< a leaf, pointed at both ends
Shape arc(float x, float y, float radius, float fromDegrees, float toDegrees,
          float width);  ///< 0 is right, 90 down

/// What a shape is filled with. Gradients run over the shape's own box.
struct Fill {
    enum class Kind { flat, down, across, outward };
    Colour from, to;
    Kind kind = Kind::flat;

    Fill(Colour colour) : from(colour), to(colour) {}  // a plain colour is a fill
    Fill(Kind gradient, Colour first, Colour last) : from(first), to(last), kind(gradient) {}
};
inline Fill down(Colour top, Colour bottom) {
    return {Fill::Kind::down, top, bottom};
}
inline Fill across(Colour left, Colour right) {
    return {Fill::Kind::across, left, right};
}
inline Fill outward(Colour middle, Colour rim) {
    return {Fill::Kind::outward, middle, rim};
}

class Painter {
public:
    Painter(float width, float height, int pixelsPerUnit);

    float width() const { return static_cast<float>(pixels.width) / scale; }
    float height() const { return static_cast<float>(pixels.height) / scale; }

    void fill(const Shape& shape, const Fill& fill) { paint(shape, fill, Where::everywhere); }
    void shade(const Shape& shape, const Fill& fill) {
        paint(shape, fill, Where::onPainted);
    }  ///< keeps the silhouette
    void erase(const Shape& shape) { paint(shape, Colour{}, Where::away); }
    /// Draws a rim around everything painted so far, below it.
    void rim(Colour colour, float rimWidth);
    void paste(const Painter& picture, float x, float y, float alpha = 1);

    /// Where the units 0, 0 lie from now on, measured from the picture's corner.
    void moveOrigin(float x, float y) { origin = {x, y}; }
    /// From now on shapes are turned and made larger or smaller around the origin.
    void setTurn(float degrees) { turn = degrees; }
    void setSize(float factor) { size = factor; }

    const float scale;
    platform::Pixels pixels;

private:
    enum class Where { everywhere, onPainted, away };
    void paint(const Shape& shape, const Fill& fill, Where where);

    /// The pixels that can have been painted; the rest need not be looked at.
    struct Area {
        int left = 0, top = 0, right = 0, bottom = 0;
        void include(const Area& other);
    };

    Point origin;
    float turn = 0, size = 1;
    Area painted;
    std::vector<float> coverageMemory;
};

}  // namespace practice
