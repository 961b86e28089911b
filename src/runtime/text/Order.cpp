/*
 * Sorts texts with an ICU collator for the default locale.
 */
#include "runtime/text/Order.h"

#include <memory>
#include <unicode/ucol.h>

namespace runtime {

int compareTexts(std::string_view one, std::string_view other)
{
    // Opened once, at the first call, and kept for all later ones.
    static const auto rules = [] {
        UErrorCode status = U_ZERO_ERROR;
        return std::unique_ptr<UCollator, decltype(&ucol_close)>(ucol_open(nullptr, &status), ucol_close);
    }();
    UErrorCode status = U_ZERO_ERROR;
    return ucol_strcollUTF8(
        rules.get(), one.data(), std::int32_t(one.size()), other.data(), std::int32_t(other.size()), &status);
}

}
