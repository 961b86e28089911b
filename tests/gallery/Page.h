#pragma once

#include "Art.h"
#include "ui/FiniteList.h"

#include <map>

namespace gallery {

// A line in the list of pages: `static const Page page("Lists", [] { return make<Lists>(); });` at the end of a file is
// all that a new page needs.
struct Page {
    using Make = Ref<Container> (*)();

    Page(const std::string& title, Make show) { all().emplace(title, show); }
    static std::map<std::string, Make>& all();
};

// Samples side by side under a title, in as many lines as they need.
class Samples : public Container {
public:
    explicit Samples(std::string title)
        : _title(std::move(title))
    {
    }

    // Adds a sample with a caption below it.
    template <class T, class... Args> T& add(const std::string& caption, Args&&... args)
    {
        const auto sample = make<T>(std::forward<Args>(args)...);
        place(sample, caption);
        return *sample;
    }
    void place(const Ref<DisplayObject>& sample, const std::string& caption = {});

    void setW(double w) override;

protected:
    void construct() override;

private:
    std::string _title;
    Ref<Text> _label;
    Ref<Container> _samples;
};

// A page of samples that scrolls.
class Sheet : public FiniteList {
public:
    Sheet()
        : FiniteList(24)
    {
    }

protected:
    Samples& samples(const std::string& title);
};

}
