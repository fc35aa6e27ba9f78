// Copies between surfaces. Every copy makes rows of the size it needs out of the source, mixes them
// with the target's rows and writes them back; formats matter only at both ends.
#include <algorithm>
#include <cstdlib>
#include <cstring>
#include <optional>

#include "platform/drawing/regions.h"
#include "platform/drawing/surface.h"

namespace {

// Adding 127 rounds to the nearest value: 200 over 101 with alpha 128 is 38427 / 255 = 150.69 and
// gives 151. Alpha has to lie between 0 and 255.
constexpr BYTE Mix(int above, int below, int alpha) {
    return static_cast<BYTE>((above * alpha + below * (255 - alpha) + 127) / 255);
}

// The alpha of `above` isn't looked at; callers work it into `alpha` first. The result gets more
// opaque by the same formula: alpha 128 over a clear pixel gives 128.
constexpr Pixel Over(Pixel above, Pixel below, int alpha) {
    if (alpha == 255) return {above.blue, above.green, above.red, 255};
    return {Mix(above.blue, below.blue, alpha), Mix(above.green, below.green, alpha),
            Mix(above.red, below.red, alpha), Mix(255, below.alpha, alpha)};
}

// One direction of a copy: `length` pixels of the source stand for `target_length` of the target.
struct Axis {
    int start;
    int length;
    int target_start;
    int target_length;
    bool mirrored;

    // A negative size is turned into a start and a positive length: from 10 with size -4 covers
    // the pixels 6 to 9. Only the signs of both sides together decide the mirroring, so two
    // negative sizes cancel out.
    Axis(int from, int from_size, int to, int to_size)
        : start(std::min(from, from + from_size)),
          length(std::abs(from_size)),
          target_start(std::min(to, to + to_size)),
          target_length(std::abs(to_size)),
          mirrored((from_size < 0) != (to_size < 0)) {}

    int TargetEnd() const { return target_start + target_length; }
    // Counted from the side where the source starts.
    std::int64_t Step(int target) const {
        // For mirrored targets 10 to 13 the end is 14, so 13 is step 0 and 10 is step 3. The 64
        // bits keep the products made from a step from overflowing.
        return mirrored ? TargetEnd() - 1 - target : target - target_start;
    }
    // The source pixel under the middle of a target pixel.
    int Nearest(int target) const {
        // Everything is doubled so that the middle, half a pixel in, stays a whole number. For 10
        // source pixels on 4 target pixels the steps 0 to 3 give 10/8, 30/8, 50/8 and 70/8, so the
        // pixels 1, 3, 6 and 8.
        return start + static_cast<int>((2 * Step(target) + 1) * length /
                                        (2 * std::int64_t{target_length}));
    }
    // Leaves out target pixels that would show places outside the source.
    void Narrow(LONG& first, LONG& end, int source_size) const {
        // Nearest only rises or only falls along the axis, so the places outside lie at the two
        // ends and trimming these is enough. When nothing is left, first isn't below end, which
        // the caller sees as an empty area. Reading from a surface relies on this, since positions
        // there must lie inside.
        first = std::max<LONG>(first, target_start);
        end = std::min<LONG>(end, TargetEnd());
        const auto outside = [&](int target) {
            return Nearest(target) < 0 || Nearest(target) >= source_size;
        };
        while (first < end && outside(first)) ++first;
        while (first < end && outside(end - 1)) --end;
    }
};

// Which source pixels a target pixel covers, and with what share. All shares of one target pixel
// add up to the axis's source length.
struct Share {
    int source;
    // In units in which a whole source pixel counts as the axis's target length.
    std::uint32_t weight;
};

class Shares {
public:
    // Works on a grid scaled by both lengths, where the edges of source and target pixels are
    // whole numbers. For 3 source pixels on 2 target pixels, target 0 spans 0 to 3 and takes 2 of
    // source 0 and 1 of source 1; target 1 spans 3 to 6 and takes 1 of source 1 and 2 of source 2.
    // Both add up to 3.
    Shares(const Axis& axis, int first, int end, int source_size) {
        for (int target = first; target < end; ++target) {
            starts_.push_back(static_cast<int>(shares_.size()));
            const std::int64_t from = axis.Step(target) * axis.length;
            const std::int64_t to = from + axis.length;
            for (std::int64_t source = from / axis.target_length; source * axis.target_length < to;
                 ++source) {
                const std::int64_t left = std::max(from, source * axis.target_length);
                const std::int64_t right = std::min(to, (source + 1) * axis.target_length);
                // Narrow only makes sure that the middle of a target pixel lies inside the source.
                // Its rim may still stick out, and there the outermost pixel stands in, which
                // keeps the sum of the shares right.
                const int place =
                    std::clamp(axis.start + static_cast<int>(source), 0, source_size - 1);
                shares_.push_back({place, static_cast<std::uint32_t>(right - left)});
            }
        }
        // One entry more than there are target pixels, so that the last one has an end as well.
        starts_.push_back(static_cast<int>(shares_.size()));
    }

    // The index counts from the `first` given to the constructor, not from the target's edge.
    std::span<const Share> Of(int index) const {
        return {shares_.data() + starts_[index], shares_.data() + starts_[index + 1]};
    }

private:
    std::vector<int> starts_;
    std::vector<Share> shares_;
};

// Makes rows of the source as the target needs them. Alpha tells how much of each pixel counts.
class RowMaker {
public:
    RowMaker(const Surface& source, const Axis& x, const Axis& y, const RECT& clip, bool smooth,
             std::optional<COLORREF> key, bool own_alpha)
        : source_(source),
          x_(x),
          y_(y),
          clip_(clip),
          key_(key),
          own_alpha_(own_alpha),
          line_(source.Width()),
          row_(Width(clip)) {
        // At equal sizes, mirrored or not, each target pixel has exactly one source pixel, so
        // there is nothing to average. From here on, whether columns_ is set tells which of the
        // two ways is taken.
        const bool same_size = x.length == x.target_length && y.length == y.target_length;
        if (!same_size && smooth) {
            columns_.emplace(x, clip.left, clip.right, source.Width());
            rows_.emplace(y, clip.top, clip.bottom, source.Height());
            sums_.resize(row_.size());
            totals_.resize(row_.size());
            return;
        }
        for (int target = clip.left; target < clip.right; ++target)
            nearest_.push_back(x.Nearest(target));
    }

    // The span shows row_ itself, which the next call overwrites, so a row has to be used up
    // before another is asked for. target_y must lie inside the clip, because the shares exist
    // only for its rows.
    std::span<const Pixel> Row(int target_y) {
        if (columns_) {
            Average(target_y);
        } else {
            Load(y_.Nearest(target_y));
            for (std::size_t i = 0; i < row_.size(); ++i) row_[i] = line_[nearest_[i]];
        }
        return row_;
    }

private:
    struct Sum {
        std::uint64_t blue = 0;
        std::uint64_t green = 0;
        std::uint64_t red = 0;
        std::uint64_t alpha = 0;
    };

    void Load(int y) {
        // When a picture is enlarged, several target rows in succession need the same source row.
        if (y == loaded_) return;
        loaded_ = y;
        source_.Read(0, y, line_);
        const bool stays_as_stored = !key_ && !columns_;
        if (own_alpha_ || stays_as_stored) return;
        // The key is compared by colour alone. A pixel that matches gets alpha 0 and so drops out
        // of both the averaging and the mixing.
        for (Pixel& pixel : line_) pixel.alpha = key_ && ToColor(pixel) == *key_ ? 0 : 255;
    }

    // Sums up the source lines that a target row covers, each with its vertical share, then
    // divides. SumLine has already applied the horizontal shares, so the two directions are worked
    // out one after the other.
    void Average(int target_y) {
        std::ranges::fill(totals_, Sum{});
        for (const Share& share : rows_->Of(target_y - clip_.top)) {
            SumLine(share.source);
            for (std::size_t i = 0; i < totals_.size(); ++i) {
                totals_[i].blue += sums_[i].blue * share.weight;
                totals_[i].green += sums_[i].green * share.weight;
                totals_[i].red += sums_[i].red * share.weight;
                totals_[i].alpha += sums_[i].alpha * share.weight;
            }
        }
        // The sum of all products of a horizontal and a vertical share, the same for each target
        // pixel.
        const std::uint64_t area = std::uint64_t(x_.length) * y_.length;
        for (std::size_t i = 0; i < totals_.size(); ++i) {
            const Sum& total = totals_[i];
            const auto share = [](std::uint64_t sum, std::uint64_t whole) {
                return static_cast<BYTE>((sum + whole / 2) / whole);
            };
            // Colours are divided by the summed alpha, alpha by the area. An opaque red and a
            // clear blue pixel shrunk to one give red 255, blue 0 and alpha (255 + 1) / 2 = 128.
            // Where all is clear there is no alpha to divide by, and the pixel becomes clear
            // black.
            if (total.alpha == 0)
                row_[i] = {};
            else
                row_[i] = {share(total.blue, total.alpha), share(total.green, total.alpha),
                           share(total.red, total.alpha), share(total.alpha, area)};
        }
    }

    // The shares of one source line, weighed by alpha so that hidden colours don't shine through.
    void SumLine(int y) {
        // A source line on the border of two target rows counts in both, and an enlarged one in
        // several; its sums are kept for the next row.
        if (y == summed_) return;
        summed_ = y;
        Load(y);
        for (std::size_t i = 0; i < sums_.size(); ++i) {
            Sum sum;
            for (const Share& share : columns_->Of(static_cast<int>(i))) {
                const Pixel pixel = line_[share.source];
                // The products with the colours below are made in 32 bits before they are added in
                // 64. They fit for shares up to 66051, as 66051 * 255 * 255 is just under 2^32.
                const std::uint32_t weight = share.weight * pixel.alpha;
                sum.blue += weight * pixel.blue;
                sum.green += weight * pixel.green;
                sum.red += weight * pixel.red;
                sum.alpha += weight;
            }
            sums_[i] = sum;
        }
    }

    // Only referred to, so the surface has to outlive the maker.
    const Surface& source_;
    Axis x_;
    Axis y_;
    RECT clip_;
    std::optional<COLORREF> key_;
    bool own_alpha_;
    std::vector<Pixel> line_;
    std::vector<Pixel> row_;
    std::vector<int> nearest_;
    std::optional<Shares> columns_;
    std::optional<Shares> rows_;
    std::vector<Sum> sums_;
    std::vector<Sum> totals_;
    // The numbers of the rows that line_ and sums_ hold now; -1 matches no row, so the first
    // request always loads.
    int loaded_ = -1;
    int summed_ = -1;
};

struct Transfer {
    bool smooth = false;
    std::optional<COLORREF> key{};
    bool own_alpha = false;
    int alpha = 255;
    bool mixes = true;  // with what is there already
};

// The general way for copies that scale, mirror, mix or leave out a key colour: it trims the
// target area, then makes, mixes and writes one row at a time.
void Put(const Surface& source, const Box& from, Surface& target, const Box& to, const RECT& clip,
         const Transfer& transfer) {
    // The lengths are divisors later on, so zero has to be sorted out before the axes are used.
    if (!from.width || !from.height || !to.width || !to.height) return;
    const Axis x(from.x, from.width, to.x, to.width);
    const Axis y(from.y, from.height, to.y, to.height);
    RECT area = Common(clip, target.Bounds());
    x.Narrow(area.left, area.right, source.Width());
    y.Narrow(area.top, area.bottom, source.Height());
    if (IsEmpty(area)) return;

    RowMaker maker(source, x, y, area, transfer.smooth, transfer.key, transfer.own_alpha);
    std::vector<Pixel> below(Width(area));
    for (int row = area.top; row < area.bottom; ++row) {
        const std::span<const Pixel> pixels = maker.Row(row);
        // Here the made row replaces the old one, alpha included, and the target needn't be read.
        if (!transfer.mixes) {
            target.Write(area.left, row, pixels);
            continue;
        }
        target.Read(area.left, row, below);
        for (std::size_t i = 0; i < below.size(); ++i) {
            // The pixel's alpha times that of the whole picture, rounded: 128 and 128 give 16511 /
            // 255 = 64. At 0 the target's pixel stays exactly as it was.
            const int alpha = (pixels[i].alpha * transfer.alpha + 127) / 255;
            if (alpha > 0) below[i] = Over(pixels[i], below[i], alpha);
        }
        target.Write(area.left, row, below);
    }
}

// Pixels of one size that go over as they are, the case of nearly all copies.
bool IsPlain(const Box& from, const Box& to) {
    // Positive sizes are asked for so that mirrored copies go through Put.
    return from.width > 0 && from.height > 0 && from.width == to.width && from.height == to.height;
}

void CopyPlain(const Surface& source, const Box& from, Surface& target, const Box& to,
               const RECT& clip) {
    // The clip counts in the target, so the visible part is found there and moved back to the
    // source. Copying from 5 to 20 with a clip that starts at 22 reads from 7.
    const RECT place = Common(clip, {to.x, to.y, to.x + to.width, to.y + to.height});
    if (!IsEmpty(place))
        CopyPixels(target, {place.left, place.top}, source,
                   Moved(place, from.x - to.x, from.y - to.y));
}

}  // namespace

// Replaces the pixels, alpha included, without mixing. One row is prepared and written to each
// line.
void Fill(Surface& target, const RECT& clip, Pixel pixel) {
    const RECT area = Common(clip, target.Bounds());
    if (IsEmpty(area)) return;
    const std::vector<Pixel> row(Width(area), pixel);
    for (int y = area.top; y < area.bottom; ++y) target.Write(area.left, y, row);
}

void CopyPixels(Surface& target, POINT at, const Surface& source, const RECT& area) {
    // The area is cut to the source first, then moved and cut to the target. From there on all
    // positions are the target's, and taking off dx and dy leads back to the source.
    const RECT inside = Common(area, source.Bounds());
    const int dx = at.x - area.left;
    const int dy = at.y - area.top;
    const RECT place = Common(Moved(inside, dx, dy), target.Bounds());
    if (IsEmpty(place)) return;
    // With 8 bits equal bytes may mean different colours in two tables, so these go through Read
    // and Write.
    const bool isSameFormat = source.Bits() == target.Bits() && source.Bits() != 8;
    const int pixelBytes = source.Bits() / 8;
    std::vector<Pixel> row(isSameFormat ? 0 : Width(place));
    // Rows that are still needed aren't written over when the picture moves down in one surface.
    const bool upwards = dy > 0;
    for (int i = 0; i < Height(place); ++i) {
        const int y = upwards ? place.bottom - 1 - i : place.top + i;
        if (isSameFormat) {
            // The order of the rows doesn't help when a picture moves sideways and a row overlaps
            // itself; memmove copes with that.
            std::memmove(target.Row(y) + place.left * pixelBytes,
                         source.Row(y - dy) + (place.left - dx) * pixelBytes,
                         static_cast<std::size_t>(Width(place)) * pixelBytes);
            continue;
        }
        // The whole row is in the buffer before any of it is written, so an overlap within the row
        // does no harm here either.
        source.Read(place.left - dx, y - dy, row);
        target.Write(place.left, y, row);
    }
}

void Copy(const Surface& source, const Box& from, Surface& target, const Box& to, const RECT& clip,
          bool smooth) {
    if (IsPlain(from, to)) return CopyPlain(source, from, target, to, clip);
    Put(source, from, target, to, clip, {.smooth = smooth, .mixes = false});
}

Surface Resized(const Surface& source, int width, int height) {
    Surface target(width, height, source.Bits(), source.Order());
    // Has to come before Put, which looks up each written pixel in the target's table.
    if (source.Bits() == 8) target.SetColors(source.Colors());
    Put(source, {0, 0, source.Width(), source.Height()}, target, {0, 0, width, height},
        target.Bounds(), {.smooth = true, .own_alpha = source.Bits() == 32, .mixes = false});
    return target;
}

void Blend(const Surface& source, const Box& from, Surface& target, const Box& to, const RECT& clip,
           Blending blending) {
    // An opaque picture without an alpha channel hides all that is below it, so at equal size it
    // can be copied without mixing.
    const bool covers = blending.alpha == 255 && source.Bits() != 32;
    if (covers && IsPlain(from, to)) return CopyPlain(source, from, target, to, clip);
    Put(source, from, target, to, clip,
        {.smooth = true, .own_alpha = blending.pixel_alpha, .alpha = blending.alpha});
}

void CopyKeyed(const Surface& source, const Box& from, Surface& target, const Box& to,
               const RECT& clip, COLORREF key, bool smooth) {
    // With `smooth`, a target pixel made half of key colour and half of others ends up with alpha
    // 128 and is mixed with what was there.
    Put(source, from, target, to, clip, {.smooth = smooth, .key = key});
}

void BlendMask(const Mask& mask, POINT position, Surface& target, const RECT& clip, Pixel pixel) {
    const RECT place{position.x, position.y, position.x + mask.width, position.y + mask.height};
    const RECT area = Common(Common(place, clip), target.Bounds());
    if (IsEmpty(area)) return;
    std::vector<Pixel> row(Width(area));
    for (int y = area.top; y < area.bottom; ++y) {
        // Skips the mask's rows and columns that the clip cut off: with the mask at 10 and the
        // area starting at 13, reading begins at column 3.
        const BYTE* cover = mask.bytes + (y - position.y) * mask.row_bytes + area.left - position.x;
        target.Read(area.left, y, row);
        for (Pixel& below : row) {
            // Full cover with an opaque colour gives 255 * 255 / 255 = 255, so Over stores the
            // colour unchanged.
            const int alpha = *cover++ * pixel.alpha / 255;
            if (alpha > 0) below = Over(pixel, below, alpha);
        }
        target.Write(area.left, y, row);
    }
}
