/*
 * Paints smooth-edged vector shapes into a grid of pixels. The free functions build a Shape out of
 * closed outlines, and Painter::paint turns these into pixel positions, lets Coverage work out how
 * much of each pixel they cover, and blends the fill in by that share. paint and paste record the
 * touched area in painted; rim searches that area for edges, so it has to follow the painting that
 * it should surround. The coverage memory is shared between calls and must be left all zeros.
 */
#include "practice/art/painter.h"

#include <cmath>
#include <functional>
#include <numbers>

namespace practice {

namespace {

constexpr float pi = std::numbers::pi_v<float>;

float radians(float degrees) {
    return degrees * pi / 180;
}

// y grows downwards, so a growing angle runs clockwise on the screen, from the right at 0 to the
// bottom at pi / 2.
Point onCircle(float x, float y, float radius, float angle) {
    return {x + radius * std::cos(angle), y + radius * std::sin(angle)};
}

/// Corners that a circle of this radius needs to look round at the largest scale.
int cornersOf(float radius) {
    // A radius of 1 gives 12 corners, 10 gives 30, and from 27 on it stays at 64.
    return std::clamp(static_cast<int>(10 + radius * 2), 12, 64);
}

// This is twice the area, but paint needs just the sign: positive when the points run clockwise on
// the screen, as those of box do.
float signedArea(const std::vector<Point>& points) {
    float area = 0;
    for (std::size_t i = 0; i < points.size(); ++i) {
        const Point a = points[i], b = points[(i + 1) % points.size()];
        area += a.x * b.y - b.x * a.y;
    }
    return area;
}

// The first point is not repeated at the end, as paint joins the last point to the first by
// itself.
Shape closed(std::vector<Point> points) {
    return Shape{{{std::move(points), false}}};
}

/// Points on a Catmull-Rom curve; an open one goes through its first and last point too.
std::vector<Point> softened(const std::vector<Point>& points, bool isClosed) {
    const int count = static_cast<int>(points.size());
    if (count < 3) return points;
    // A closed curve takes its neighbours from the other end of the list; an open one repeats its
    // end point, so that its first and last pieces have four points to work with too.
    const auto at = [&](int i) {
        return points[static_cast<std::size_t>(isClosed ? (i + count) % count : std::clamp(i, 0, count - 1))];
    };
    constexpr int steps = 8;
    std::vector<Point> result;
    for (int i = 0; i < (isClosed ? count : count - 1); ++i) {
        const Point a = at(i - 1), b = at(i), c = at(i + 1), d = at(i + 2);
        const auto along = [](float p, float q, float r, float s, float t) {
            return 0.5f * (2 * q + (r - p) * t + (2 * p - 5 * q + 4 * r - s) * t * t +
                           (3 * q - p - 3 * r + s) * t * t * t);
        };
        // The step at t = 1 is left out because the next piece begins there. Five closed points
        // give 40, five open ones 33 with the last point added below.
        for (int step = 0; step < steps; ++step) {
            const float t = static_cast<float>(step) / steps;
            result.push_back({along(a.x, b.x, c.x, d.x, t), along(a.y, b.y, c.y, d.y, t)});
        }
    }
    if (!isClosed) result.push_back(points.back());
    return result;
}

/// How much of each pixel a shape covers, from the signed areas beside its edges.
class Coverage {
public:
    /// The memory is all zeros before and after, so that it can be used again.
    Coverage(int pixelWidth, int pixelHeight, std::vector<float>& memory)
        : width(pixelWidth), height(pixelHeight), sums(memory) {
        // Rows have two cells more than pixels: an edge clamped to x = width still writes to the
        // cells width and width + 1, which would otherwise belong to the next row.
        const std::size_t needed = static_cast<std::size_t>(width + 2) * static_cast<std::size_t>(height);
        if (sums.size() < needed) sums.resize(needed);
    }

    void addEdge(Point from, Point to) {
        // A level edge changes no coverage, and its slope would divide by zero. Other edges are
        // cut into one piece per row, positive when they run down and negative when they run up.
        // From 3, 0.25 to 5, 2.25 the rows 0, 1 and 2 get the amounts 0.75, 1 and 0.25.
        if (from.y == to.y) return;
        const float direction = from.y < to.y ? 1.0f : -1.0f;
        if (direction < 0) std::swap(from, to);
        const float slope = (to.x - from.x) / (to.y - from.y);
        const float top = std::max(from.y, 0.0f), bottom = std::min(to.y, static_cast<float>(height));
        for (int row = static_cast<int>(top); static_cast<float>(row) < bottom; ++row) {
            const float above = std::max(static_cast<float>(row), top);
            const float below = std::min(static_cast<float>(row + 1), bottom);
            if (below <= above) continue;
            addToRow(row, from.x + slope * (above - from.y), from.x + slope * (below - from.y),
                     direction * (below - above));
        }
    }

    template <typename Visit>
    void forEachPixel(Visit visit) {
        for (int y = 0; y < height; ++y) {
            float* row = &sums[static_cast<std::size_t>(y) * static_cast<std::size_t>(width + 2)];
            float sum = 0;
            for (int x = 0; x < width; ++x) {
                // The cells hold changes, so the running sum is the coverage. Overlapping outlines
                // can bring it above 1 and holes below 0, which the clamp evens out.
                sum += row[x];
                const float covered = std::clamp(sum, 0.0f, 1.0f);
                if (covered > 0.002f) visit(x, y, covered);
            }
            // Clears the two extra cells as well, since the next shape may divide the same memory
            // into rows of another length.
            std::fill_n(row, width + 2, 0.0f);
        }
    }

private:
    /// An edge that crosses one row from one x to another turns what lies to its right on or off.
    void addToRow(int row, float fromX, float toX, float amount) {
        const float limit = static_cast<float>(width);
        const float left = std::clamp(std::min(fromX, toX), 0.0f, limit);
        const float right = std::clamp(std::max(fromX, toX), 0.0f, limit);
        float* cells = &sums[static_cast<std::size_t>(row) * static_cast<std::size_t>(width + 2)];
        const int first = static_cast<int>(left), last = static_cast<int>(right);
        if (first == last) {
            // The edge stays within one pixel, which gets the part to the right of the edge; the
            // next cell gets the rest. From 3 to 3.75 with an amount of 0.75 the share is 0.375,
            // so cell 3 gets 0.469 and cell 4 gets 0.281.
            const float share = (left + right) / 2 - static_cast<float>(first);
            cells[first] += amount * (1 - share);
            cells[first + 1] += amount * share;
            return;
        }
        // right is greater than left here, as they lie in different pixels. covered is the total
        // for pixel x, and its difference from the pixel before is stored. From 3.75 to 4.75 with
        // an amount of 1 the totals are 0.031 and 0.719, so the cells 3, 4 and 5 get 0.031, 0.688
        // and 0.281, which add up to 1.
        const float perUnit = amount / (right - left);
        float before = 0;  // what the pixels so far were covered with
        for (int x = first; x <= last; ++x) {
            const float start = std::max(left, static_cast<float>(x)),
                        end = std::min(right, static_cast<float>(x + 1));
            const float inside = end - start;
            const float rightOfEdge = static_cast<float>(x + 1) - (start + end) / 2;
            const float covered = perUnit * (start - left + inside * rightOfEdge);
            cells[x] += covered - before;
            before = covered;
        }
        cells[last + 1] += amount - before;
    }

    const int width, height;
    std::vector<float>& sums;
};

struct Bounds {
    // Starts inside out, so that the first point sets both corners.
    Point least{1e9f, 1e9f}, most{-1e9f, -1e9f};
};

Bounds boundsOf(const Shape& shape) {
    Bounds bounds;
    for (const Shape::Outline& outline : shape.outlines) {
        for (const Point point : outline.points) {
            bounds.least = {std::min(bounds.least.x, point.x), std::min(bounds.least.y, point.y)};
            bounds.most = {std::max(bounds.most.x, point.x), std::max(bounds.most.y, point.y)};
        }
    }
    return bounds;
}

Colour colourAt(const Fill& fill, float shareX, float shareY) {
    switch (fill.kind) {
        case Fill::Kind::flat: return fill.from;
        case Fill::Kind::down: return mix(fill.from, fill.to, std::clamp(shareY, 0.0f, 1.0f));
        case Fill::Kind::across: return mix(fill.from, fill.to, std::clamp(shareX, 0.0f, 1.0f));
        case Fill::Kind::outward:
            // The distance from the middle is doubled, so the second colour is reached half way
            // along the sides of the box and fills its corners.
            return mix(fill.from, fill.to, std::min(std::hypot(shareX - 0.5f, shareY - 0.5f) * 2, 1.0f));
    }
    return fill.from;
}

std::uint8_t toByte(float channel) {
    return static_cast<std::uint8_t>(std::clamp(channel, 0.0f, 1.0f) * 255 + 0.5f);
}

/// Puts a colour over a pixel.
void blend(std::uint8_t* pixel, const Colour& colour, float alpha) {
    if (alpha > 0.998f) {
        pixel[0] = toByte(colour.red), pixel[1] = toByte(colour.green), pixel[2] = toByte(colour.blue),
        pixel[3] = 255;
        return;
    }
    // Colours are stored without being multiplied by alpha, so the mix is divided by the sum of
    // both shares. Over an empty pixel below is 0, and the new colour goes in undimmed with its
    // own alpha.
    const float below = static_cast<float>(pixel[3]) / 255 * (1 - alpha);
    const float sum = alpha + below;
    if (sum <= 0) return;
    const auto channel = [&](std::uint8_t old, float over) {
        return toByte((over * alpha + static_cast<float>(old) / 255 * below) / sum);
    };
    pixel[0] = channel(pixel[0], colour.red);
    pixel[1] = channel(pixel[1], colour.green);
    pixel[2] = channel(pixel[2], colour.blue);
    pixel[3] = toByte(sum);
}

/// Puts a colour under what a pixel shows.
void blendBelow(std::uint8_t* pixel, const Colour& colour, float alpha) {
    // The old pixel has to be saved before the new colour overwrites it; it is then blended back
    // on top.
    const Colour over{static_cast<float>(pixel[0]) / 255, static_cast<float>(pixel[1]) / 255,
                      static_cast<float>(pixel[2]) / 255, static_cast<float>(pixel[3]) / 255};
    pixel[0] = toByte(colour.red), pixel[1] = toByte(colour.green), pixel[2] = toByte(colour.blue),
    pixel[3] = toByte(alpha);
    if (over.alpha > 0) blend(pixel, over, over.alpha);
}

}  // namespace

Shape& Shape::add(const Shape& other) {
    outlines.insert(outlines.end(), other.outlines.begin(), other.outlines.end());
    return *this;
}

Shape& Shape::cut(const Shape& hole) {
    // All outlines of the given shape become holes, even those that were holes in it. A hole takes
    // one layer off the whole shape, including outlines added later; where two outlines overlap,
    // one hole still leaves one layer.
    for (const Outline& outline : hole.outlines) outlines.push_back({outline.points, true});
    return *this;
}

Shape Shape::moved(float dx, float dy) const {
    Shape result = *this;
    for (Outline& outline : result.outlines) {
        for (Point& point : outline.points) point = {point.x + dx, point.y + dy};
    }
    return result;
}

Shape Shape::scaled(float factorX, float factorY, Point centre) const {
    // A negative factor also reverses the direction of the points. paint looks at the sign of the
    // area, so a mirrored shape is filled like any other.
    Shape result = *this;
    for (Outline& outline : result.outlines) {
        for (Point& point : outline.points) {
            point = {centre.x + (point.x - centre.x) * factorX, centre.y + (point.y - centre.y) * factorY};
        }
    }
    return result;
}

Shape Shape::turned(float degrees, Point centre) const {
    const float sine = std::sin(radians(degrees)), cosine = std::cos(radians(degrees));
    Shape result = *this;
    for (Outline& outline : result.outlines) {
        for (Point& point : outline.points) {
            const float dx = point.x - centre.x, dy = point.y - centre.y;
            // Positive degrees turn clockwise on the screen: by 90 degrees about 0, 0 the point 0,
            // -10 goes to 10, 0.
            point = {centre.x + dx * cosine - dy * sine, centre.y + dx * sine + dy * cosine};
        }
    }
    return result;
}

Shape Shape::mirrored(float axisX) const {
    return scaled(-1, 1, {axisX, 0});
}

Shape box(float x, float y, float width, float height) {
    return closed({{x, y}, {x + width, y}, {x + width, y + height}, {x, y + height}});
}

Shape roundBox(float x, float y, float width, float height, float radius) {
    // A larger radius would make the corner arcs cross. The corners run clockwise from the upper
    // right, whose arc goes from -90 to 0 degrees, and the straight sides arise between one arc
    // and the next.
    radius = std::min({radius, width / 2, height / 2});
    const Point centres[] = {{x + width - radius, y + radius},
                             {x + width - radius, y + height - radius},
                             {x + radius, y + height - radius},
                             {x + radius, y + radius}};
    std::vector<Point> points;
    const int steps = cornersOf(radius) / 4;
    for (int corner = 0; corner < 4; ++corner) {
        for (int i = 0; i <= steps; ++i) {
            const float angle =
                pi / 2 * (static_cast<float>(corner - 1) + static_cast<float>(i) / static_cast<float>(steps));
            points.push_back(onCircle(centres[corner].x, centres[corner].y, radius, angle));
        }
    }
    return closed(std::move(points));
}

Shape ellipse(float x, float y, float radiusX, float radiusY) {
    std::vector<Point> points;
    const int corners = cornersOf(std::max(radiusX, radiusY));
    for (int i = 0; i < corners; ++i) {
        const float angle = 2 * pi * static_cast<float>(i) / static_cast<float>(corners);
        points.push_back({x + radiusX * std::cos(angle), y + radiusY * std::sin(angle)});
    }
    return closed(std::move(points));
}

Shape circle(float x, float y, float radius) {
    return ellipse(x, y, radius, radius);
}

Shape ring(float x, float y, float radius, float width) {
    Shape result = circle(x, y, radius);
    // radius is the outer edge and width goes inwards: 10 and 3 leave a hole of radius 7. If the
    // width uses up the radius, a full disc remains.
    if (radius > width) result.cut(circle(x, y, radius - width));
    return result;
}

Shape polygon(std::vector<Point> points) {
    return closed(std::move(points));
}

Shape blob(const std::vector<Point>& points) {
    return closed(softened(points, true));
}

Shape star(float x, float y, int tips, float outerRadius, float innerRadius, float degrees) {
    std::vector<Point> points;
    for (int i = 0; i < tips * 2; ++i) {
        // The 90 degrees taken off make the first tip point straight up when degrees is 0. Even
        // points are tips and odd ones lie between them.
        const float angle = radians(degrees - 90) + pi * static_cast<float>(i) / static_cast<float>(tips);
        points.push_back(onCircle(x, y, i % 2 ? innerRadius : outerRadius, angle));
    }
    return closed(std::move(points));
}

Shape limb(Point from, float widthFrom, Point to, float widthTo) {
    const float length = std::hypot(to.x - from.x, to.y - from.y);
    const float radiusFrom = widthFrom / 2, radiusTo = widthTo / 2;
    // One circle lies inside the other here, so the larger one is the whole shape. This also keeps
    // the argument of acos below within -1 to 1 and the length above zero.
    if (length <= std::abs(radiusFrom - radiusTo)) {
        return radiusFrom > radiusTo ? circle(from.x, from.y, radiusFrom) : circle(to.x, to.y, radiusTo);
    }
    // The two circles are joined by their outer tangents.
    const float heading = std::atan2(to.y - from.y, to.x - from.x);
    // The angle between the heading and the points where the tangents touch. Widths of 6 and 2 at
    // a distance of 4 give acos(0.5), 60 degrees: the arc round the back then spans 240 degrees
    // and the one at the front 120.
    const float tangent = std::acos((radiusFrom - radiusTo) / length);
    std::vector<Point> points;
    constexpr int steps = 10;
    for (int i = 0; i <= steps; ++i) {
        const float angle = heading + tangent + (2 * pi - 2 * tangent) * static_cast<float>(i) / steps;
        points.push_back(onCircle(from.x, from.y, radiusFrom, angle));
    }
    for (int i = 0; i <= steps; ++i) {
        const float angle = heading - tangent + 2 * tangent * static_cast<float>(i) / steps;
        points.push_back(onCircle(to.x, to.y, radiusTo, angle));
    }
    return closed(std::move(points));
}

Shape line(const std::vector<Point>& points, float width) {
    Shape result;
    // Pieces overlap at the joints, and their round ends fill the bend. Fewer than two points give
    // an empty shape.
    for (std::size_t i = 1; i < points.size(); ++i) result.add(limb(points[i - 1], width, points[i], width));
    return result;
}

Shape curve(const std::vector<Point>& points, float width) {
    return line(softened(points, false), width);
}

Shape petal(Point root, Point tip, float width) {
    std::vector<Point> points;
    constexpr int steps = 8;
    // The lower limit keeps the division by length valid when root and tip coincide.
    const float dx = tip.x - root.x, dy = tip.y - root.y, length = std::max(std::hypot(dx, dy), 0.01f);
    const auto add = [&](int step, float side) {
        // The power moves the widest place towards the root, to about 0.42 of the length; both
        // ends come to a point.
        const float along = static_cast<float>(step) / steps,
                    out = side * width / 2 * std::sin(pi * std::pow(along, 0.8f));
        points.push_back({root.x + dx * along - dy / length * out, root.y + dy * along + dx / length * out});
    };
    // Goes out along one side and back along the other, so that the root and the tip appear once
    // each.
    for (int step = 0; step < steps; ++step) add(step, -1);
    for (int step = steps; step > 0; --step) add(step, 1);
    return closed(std::move(points));
}

Shape arc(float x, float y, float radius, float fromDegrees, float toDegrees, float width) {
    std::vector<Point> points;
    const int steps = std::max(4, static_cast<int>(std::abs(toDegrees - fromDegrees) / 10));
    for (int i = 0; i <= steps; ++i) {
        const float degrees =
            fromDegrees + (toDegrees - fromDegrees) * static_cast<float>(i) / static_cast<float>(steps);
        points.push_back(onCircle(x, y, radius, radians(degrees)));
    }
    return line(points, width);
}

// The size in pixels is worked out from scale, so scale must be declared before pixels in the
// class.
Painter::Painter(float width, float height, int pixelsPerUnit)
    : scale(static_cast<float>(pixelsPerUnit)),
      pixels(static_cast<int>(std::lround(width * scale)), static_cast<int>(std::lround(height * scale))) {}

void Painter::Area::include(const Area& other) {
    // An empty area is replaced, not merged, as its corner would otherwise be drawn into the
    // result.
    if (left == right) {
        *this = other;
        return;
    }
    left = std::min(left, other.left), top = std::min(top, other.top);
    right = std::max(right, other.right), bottom = std::max(bottom, other.bottom);
}

void Painter::paint(const Shape& drawn, const Fill& fill, Where where) {
    // The turn and the size are applied before origin is added, so they do not move the origin
    // itself.
    const Shape shape = turn == 0 && size == 1 ? drawn : drawn.turned(turn).scaled(size, size);
    const Bounds bounds = boundsOf(shape);
    const auto toPixelX = [&](float x) { return (x + origin.x) * scale; };
    const auto toPixelY = [&](float y) { return (y + origin.y) * scale; };
    const int left = std::clamp(static_cast<int>(std::floor(toPixelX(bounds.least.x))), 0, pixels.width);
    const int top = std::clamp(static_cast<int>(std::floor(toPixelY(bounds.least.y))), 0, pixels.height);
    // The limits keep right and bottom from falling below left and top, so a shape wholly outside
    // the picture ends up with an empty box and is dropped.
    const int right = std::clamp(static_cast<int>(std::ceil(toPixelX(bounds.most.x))), left, pixels.width);
    const int bottom = std::clamp(static_cast<int>(std::ceil(toPixelY(bounds.most.y))), top, pixels.height);
    if (left == right || top == bottom) return;
    painted.include({left, top, right, bottom});

    Coverage coverage(right - left, bottom - top, coverageMemory);
    for (const Shape::Outline& outline : shape.outlines) {
        // Turns every outline so that a filled one adds 1 inside and a hole takes 1 away,
        // whichever way its points run. A clockwise box has its left side running up, which would
        // count as -1, so its edges are swapped.
        const bool reversed = (signedArea(outline.points) > 0) != outline.hole;
        for (std::size_t i = 0; i < outline.points.size(); ++i) {
            Point from = outline.points[i], to = outline.points[(i + 1) % outline.points.size()];
            from = {toPixelX(from.x) - static_cast<float>(left), toPixelY(from.y) - static_cast<float>(top)};
            to = {toPixelX(to.x) - static_cast<float>(left), toPixelY(to.y) - static_cast<float>(top)};
            reversed ? coverage.addEdge(to, from) : coverage.addEdge(from, to);
        }
    }

    // The gradient spans the whole shape, not the part inside the picture, so cropping does not
    // shift its colours. The lower limit avoids dividing by zero.
    const float boxWidth = std::max((bounds.most.x - bounds.least.x) * scale, 1e-3f);
    const float boxHeight = std::max((bounds.most.y - bounds.least.y) * scale, 1e-3f);
    const float boxLeft = toPixelX(bounds.least.x), boxTop = toPixelY(bounds.least.y);
    coverage.forEachPixel([&](int x, int y, float covered) {
        std::uint8_t* pixel = pixels.at(left + x, top + y);
        if (where == Where::away) {
            pixel[3] = toByte(static_cast<float>(pixel[3]) / 255 * (1 - covered));
            return;
        }
        if (where == Where::onPainted && pixel[3] == 0) return;
        const std::uint8_t oldAlpha = pixel[3];
        const Colour colour = colourAt(fill, (static_cast<float>(left + x) + 0.5f - boxLeft) / boxWidth,
                                       (static_cast<float>(top + y) + 0.5f - boxTop) / boxHeight);
        // For the moment of blending the pixel counts as opaque, so the new colour enters by its
        // own share; then the old alpha returns and the silhouette stays as it was. At a share of
        // 0.5 over a half clear pixel, blend would otherwise take two thirds of the new colour.
        if (where == Where::onPainted) pixel[3] = 255;
        blend(pixel, colour, colour.alpha * covered);
        if (where == Where::onPainted) pixel[3] = oldAlpha;
    });
}

void Painter::rim(Colour colour, float thickness) {
    struct Neighbour {
        int dx, dy;
        float weight;
    };
    const float radius = thickness * scale;
    const int reach = static_cast<int>(std::ceil(radius));
    std::vector<Neighbour> neighbours;
    for (int dy = -reach; dy <= reach; ++dy) {
        for (int dx = -reach; dx <= reach; ++dx) {
            const float distance = std::hypot(static_cast<float>(dx), static_cast<float>(dy));
            // Full weight up to half a pixel inside the radius, none from half a pixel outside it.
            // With 0.7 units at 4 pixels each the radius is 2.8: a distance of 2 counts fully, 3
            // counts 0.3.
            const float weight = std::clamp(radius + 0.5f - distance, 0.0f, 1.0f);
            if (weight > 0) neighbours.push_back({dx, dy, weight});
        }
    }
    // Strongest first, so that the search below can stop once no later neighbour could beat what
    // it has found.
    std::ranges::stable_sort(neighbours, std::greater(), &Neighbour::weight);

    const Area area{std::max(painted.left - reach, 0), std::max(painted.top - reach, 0),
                    std::min(painted.right + reach, pixels.width),
                    std::min(painted.bottom + reach, pixels.height)};
    // A border of nothing around the alphas spares the test for the picture's edge.
    const int stride = area.right - area.left + 2 * reach;
    // The loop below changes the pixels while it searches, so it reads alphas from this copy;
    // otherwise the rim would grow out of its own colour.
    std::vector<std::uint8_t> alphas(static_cast<std::size_t>(stride) *
                                     static_cast<std::size_t>(area.bottom - area.top + 2 * reach));
    const auto alphaAt = [&](int x, int y) {
        return &alphas[static_cast<std::size_t>((y - area.top + reach) * stride + x - area.left + reach)];
    };
    for (int y = area.top; y < area.bottom; ++y) {
        for (int x = area.left; x < area.right; ++x) *alphaAt(x, y) = pixels.at(x, y)[3];
    }
    for (int y = area.top; y < area.bottom; ++y) {
        for (int x = area.left; x < area.right; ++x) {
            const std::uint8_t* alpha = alphaAt(x, y);
            // Nothing put below an opaque pixel would show. Half covered edge pixels do get the
            // rim colour below them, which joins the shape to its rim without a gap.
            if (*alpha == 255) continue;
            float strongest = 0;
            for (const Neighbour& neighbour : neighbours) {
                if (strongest >= neighbour.weight * 255) break;
                const std::uint8_t near = alpha[neighbour.dy * stride + neighbour.dx];
                if (near) strongest = std::max(strongest, neighbour.weight * static_cast<float>(near));
            }
            if (strongest >= 1) blendBelow(pixels.at(x, y), colour, colour.alpha * strongest / 255);
        }
    }
    // The rim now counts as painted, so a second call draws round the first rim.
    painted = area;
}

void Painter::paste(const Painter& picture, float x, float y, float alpha) {
    // The place is rounded to whole pixels and the picture is copied pixel by pixel, without turn
    // or size. Both painters need the same scale if the picture is to keep its size in units.
    const int left = static_cast<int>(std::lround((x + origin.x) * scale));
    const int top = static_cast<int>(std::lround((y + origin.y) * scale));
    // The part to copy, in the pixels of the picture: with left at -5 it starts at column 5 or
    // later.
    const Area from{std::max(picture.painted.left, -left), std::max(picture.painted.top, -top),
                    std::min(picture.painted.right, pixels.width - left),
                    std::min(picture.painted.bottom, pixels.height - top)};
    if (from.left >= from.right || from.top >= from.bottom) return;
    painted.include({from.left + left, from.top + top, from.right + left, from.bottom + top});
    for (int row = from.top; row < from.bottom; ++row) {
        for (int column = from.left; column < from.right; ++column) {
            const std::uint8_t* source = picture.pixels.at(column, row);
            if (source[3] == 0) continue;
            const Colour colour{static_cast<float>(source[0]) / 255, static_cast<float>(source[1]) / 255,
                                static_cast<float>(source[2]) / 255};
            blend(pixels.at(left + column, top + row), colour, alpha * static_cast<float>(source[3]) / 255);
        }
    }
}

}  // namespace practice
