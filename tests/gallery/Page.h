#pragma once

#include "Art.h"
#include "ui/FiniteList.h"

#include <map>

namespace gallery {

// Adds a page to the gallery. A new page needs only this at the end of its file:
//   static const Page page("Lists", [] { return make<Lists>(); });
struct Page {
    using Make = Ref<Container> (*)();

    Page(const std::string& title, Make show) { all().emplace(title, show); }
    // Returns the functions that make the pages, by title.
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
    // Adds a sample that was made elsewhere.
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
    // Adds a group of samples under a title.
    Samples& samples(const std::string& title);
};

}
