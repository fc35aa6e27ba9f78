// The data part of a feature: its setting in print tickets, capabilities and words.
#pragma once

#include <memory>
#include <string>

#include "platform/types/basic_types.h"

class CPSParser;
class IConfigurator;
class IDevMode;

class IPrintTicketConverter {
public:
    virtual bool ConvertPrintTicketToDevMode(CPSParser* ticket, IDevMode* target) = 0;
    virtual bool ConvertDevModeToPrintTicket(IDevMode* source, CPSParser* ticket) = 0;
    virtual bool GetPrintCapabilities(IDevMode* source, CPSParser* capabilities) = 0;

protected:
    ~IPrintTicketConverter() = default;
};

class ICompare {
public:
    // Empty when both hold the same setting, else the second one's setting in words.
    virtual std::u16string Compare(IDevMode* first, IDevMode* second) = 0;

protected:
    ~ICompare() = default;
};

// What Compare answers for a change that has no words of its own: it counts, but isn't shown.
inline constexpr const char16_t* kChangedWithoutText = u"DEFAULT_COMPARE";

class IFeatureCore : public IPrintTicketConverter, public ICompare {
public:
    // Converts only when the tested ticket speaks of this feature.
    virtual bool ConvertDevModeToPrintTicketIfSupported(CPSParser* tested, IDevMode* source,
                                                        CPSParser* ticket) = 0;
    virtual ~IFeatureCore() = default;
};

// The core of a feature id, or null for a feature without one. The catalogue of features
// defines it.
std::unique_ptr<IFeatureCore> CreateFeatureCore(IConfigurator* configurator, DWORD featureId);
