// Where everything on a page stands, worked out before there is a window. All lengths are dialog
// units.
#pragma once

#include <memory>
#include <vector>

#include "core/xml_document.h"
#include "framework/feature_interface.h"
#include "pages/page_controls.h"

struct ResetRange;

inline constexpr int kPageMargin = 7;
inline constexpr int kLockColumn = 60;  // left of everything, for the boxes that lock settings
inline constexpr int kPreviewGap = 7;

// A group's content stands this far inside the group.
inline constexpr int kGroupLeft = 12;
inline constexpr int kGroupTop = 13;
inline constexpr int kGroupRight = 6;
inline constexpr int kGroupBottom = 6;

struct PageItem {
    enum class Side : BYTE { Both, Left, Right };

    BYTE index = 0;
    int level = 0;  // how many groups are around it
    int top = 0;
    SIZE size{};
    Side side = Side::Both;   // which it touches, of its group or of the page
    int distance = 0;         // from that side
    bool isAtBottom = false;  // of the page, whose height follows its sheet

    // A feature, a control of the page, or neither: a group box.
    std::unique_ptr<IFeature> feature;
    std::unique_ptr<CPageControl> control;
    std::u16string name;   // of the feature's description; text key of the box
    bool hasLock = false;  // the feature's
};

class PagePlan {
public:
    // Features are asked for their size. The flag only tells the log whether windows follow.
    PagePlan(CPage& page, const XmlNode& layout, bool bCreate);

    SIZE GetItemsSize() const { return m_itemsSize; }
    std::vector<PageItem>& GetItems() { return m_items; }
    // Beside the items, as high as the page. Without a feature there is none.
    PageItem& GetPreview() { return m_preview; }
    BYTE GetLastIndex() const { return m_lastIndex; }

private:
    // These make items, not yet their windows. The log shows them as steps of CPage.
    SIZE AddItems(const XmlNode& element, int top, int level);
    SIZE AddItem(const XmlNode& element, int top, int level);
    SIZE CreateGroup(const XmlNode& element, int top, int level);
    SIZE AddFeature(const XmlNode& element, int top, int level);
    SIZE CreateButton(const XmlNode& element, int top, int level);
    PageItem& CreateResetButton(const XmlNode& element, int top, int level,
                                const ResetRange& range);
    void CreateStartupCheckbox(const XmlNode& element, int top, int level);
    int AddFooter(const XmlNode& element, int top, int level, BYTE firstIndex);
    void CreatePreview(const XmlNode& layout);

    PageItem CreateFeature(const XmlNode& element);
    template <class Control, class... Arguments>
    PageItem& AddControl(std::u16string_view name, int top, int level, const Arguments&... more);

    CPage& m_page;
    const bool m_bCreate;
    BYTE m_lastIndex = 12;
    SIZE m_itemsSize{};
    std::vector<PageItem> m_items;
    PageItem m_preview;
};
