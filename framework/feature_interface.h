// The page part of a feature: its controls, and the way of its value between them and a DEVMODE.
#pragma once

#include <memory>
#include <string>

#include "interfaces/feature_core_interface.h"
#include "interfaces/feature_ids.h"

class IFeaturePage;
struct IXMLDOMNode;
struct HELPINFO;

class IFeature : public ICompare {
public:
    virtual ~IFeature() = default;

    // The node is the feature's description, the rectangle its place in the parent's pixels.
    virtual bool Create(HWND parent, IXMLDOMNode* node, const RECT& rect, IDevMode* working,
                        IFeaturePage* page, BYTE index) = 0;
    virtual BYTE GetIndex() const = 0;
    virtual void GetFeatureName(std::u16string& name) = 0;
    virtual int GetHeight(IDevMode* working) = 0;  // in dialog units, as the width
    virtual int GetWidth(IDevMode* working) = 0;
    virtual CapabilityType GetFeatureId() const = 0;

    virtual bool LoadFromSettings(IDevMode* settings) = 0;
    // Shows settings without taking them over; preview features follow the mouse this way.
    virtual bool UpdateFromSettings(IDevMode* settings) = 0;
    virtual bool SaveToSettings(IDevMode* settings) = 0;
    // Writes the value that the mouse rests on; false when there is none.
    virtual bool SaveHoverToSettings(IDevMode* settings) = 0;
    // Where the settings hold what the controls can't offer, writes what they show in its place;
    // false when there is nothing to replace. Also asked of features that have no controls.
    virtual bool ReplaceUnoffered(IDevMode* settings) = 0;

    virtual void EnableControls(bool enable) = 0;
    virtual void ShowControls(bool show) = 0;
    // Follows the constraint state; false when it is as before.
    virtual bool UpdateState(IDevMode* settings) = 0;
    virtual void GetRect(RECT& rect) = 0;
    virtual void AttachToPage(IFeaturePage* page) = 0;
    virtual bool Apply() = 0;  // false stops the sheet's apply
    virtual void OnHelp(HELPINFO* info) = 0;

    // The page hands on the messages of the feature's controls: those whose id has the feature's
    // index in its high byte.
    virtual BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                                      LRESULT& result, DWORD mapId) = 0;
};

// The page part of a feature id, or null for a feature without one. The catalogue of features
// defines it.
std::unique_ptr<IFeature> CreateFeature(IConfigurator* configurator, DWORD featureId);
