/*
 * Packs boxes into pages by keeping a list of the largest free rectangles. Pack sorts the boxes
 * from large to small, asks SmallestFor for a page size and lets Fill place what it can; the rest
 * goes on to the next page. SmallestFor runs the same Fill on trial pages, so places may be
 * written into the boxes many times, and those of the last run count.
 */
#include "tools/makecontent/Packer.h"

#include <algorithm>
#include <functional>
#include <tuple>

namespace {

struct Space {
    int left, top, right, bottom;

    bool Contains(const Space& other) const {
        return left <= other.left && top <= other.top && right >= other.right && bottom >= other.bottom;
    }
};

/// Knows the largest free spaces of a page, which may overlap, and puts each box where it leaves least beside
/// it.
class Page {
public:
    Page(int width, int height) : m_free{{0, 0, width, height}} {}

    bool Place(PackedBox& box) {
        const Space* best = nullptr;
        std::pair least(box.width, box.height);
        for (const Space& space : m_free) {
            const int beside = space.right - space.left - box.width,
                      below = space.bottom - space.top - box.height;
            if (beside < 0 || below < 0) continue;
            // The tighter side decides, then the other: a 90 x 20 box leaves (10, 30) in a 100 x
            // 50 space but (5, 80) in one of 95 x 100, and so goes into the second.
            const std::pair rest(std::min(beside, below), std::max(beside, below));
            if (best && rest >= least) continue;
            best = &space;
            least = rest;
        }
        if (!best) return false;
        box.x = best->left;
        box.y = best->top;
        Take({box.x, box.y, box.x + box.width, box.y + box.height});
        m_height = std::max(m_height, box.y + box.height);
        return true;
    }

    int height() const { return m_height; }

private:
    void Take(const Space& taken) {
        std::vector<Space> pieces;
        std::erase_if(m_free, [&](const Space& space) {
            if (taken.left >= space.right || taken.right <= space.left || taken.top >= space.bottom ||
                taken.bottom <= space.top) {
                return false;
            }
            // Up to four overlapping pieces remain around the box, each as long as the old space
            // allows. A 20 x 10 box in the upper left corner of 100 x 50 leaves 80 x 50 beside it
            // and 100 x 40 below.
            if (taken.left > space.left) pieces.push_back({space.left, space.top, taken.left, space.bottom});
            if (taken.right < space.right)
                pieces.push_back({taken.right, space.top, space.right, space.bottom});
            if (taken.top > space.top) pieces.push_back({space.left, space.top, space.right, taken.top});
            if (taken.bottom < space.bottom)
                pieces.push_back({space.left, taken.bottom, space.right, space.bottom});
            return true;
        });
        for (std::size_t i = 0; i < pieces.size(); ++i) {
            const auto covers = [&](const Space& other) { return other.Contains(pieces[i]); };
            if (std::ranges::any_of(m_free, covers)) continue;
            // Only later pieces are asked, so of two equal ones the last stays.
            if (std::any_of(pieces.begin() + i + 1, pieces.end(), covers)) continue;
            std::erase_if(m_free, [&](const Space& other) { return pieces[i].Contains(other); });
            m_free.push_back(pieces[i]);
        }
    }

    std::vector<Space> m_free;
    int m_height = 0;
};

/// Places as many of the boxes as it can and returns the others.
std::vector<PackedBox*> Fill(Page& page, const std::vector<PackedBox*>& boxes) {
    std::vector<PackedBox*> left;
    for (PackedBox* box : boxes)
        if (!page.Place(*box)) left.push_back(box);
    return left;
}

/// The smallest page that holds all boxes, or the largest there is.
PackedPage SmallestFor(const std::vector<PackedBox*>& boxes, int limit) {
    int area = 0, widest = 0;
    for (const PackedBox* box : boxes) {
        area += box->width * box->height;
        widest = std::max(widest, box->width);
    }
    constexpr int step = 32;
    PackedPage least{limit, limit};
    // No page with less area than the boxes can hold them, so heights begin there, and they end
    // where the page would be no smaller than the best so far.
    for (int width = widest; width <= limit; width += step)
        for (int height = area / width; height <= limit && width * height < least.width * least.height;
             height += step) {
            Page page(width, height);
            if (Fill(page, boxes).empty()) least = {width, height};
        }
    return least;
}

}  // namespace

std::vector<PackedPage> Pack(std::vector<PackedBox>& boxes, int limit) {
    std::vector<PackedBox*> waiting;
    for (PackedBox& box : boxes) waiting.push_back(&box);
    std::ranges::sort(waiting, std::greater(), [](const PackedBox* box) {
        return std::tuple(std::max(box->width, box->height), std::min(box->width, box->height), box);
    });

    std::vector<PackedPage> pages;
    while (!waiting.empty()) {
        const PackedPage size = SmallestFor(waiting, limit);
        // Those that find no place are given the next number in the next round.
        for (PackedBox* box : waiting) box->page = static_cast<int>(pages.size());
        // If no trial held all, the page is limit by limit and takes at least the first box, so
        // the loop ends.
        Page page(size.width, size.height);
        waiting = Fill(page, waiting);
        pages.push_back({size.width, page.height()});
    }
    return pages;
}
