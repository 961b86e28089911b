#include "framework/view/VMiniGameDialogPrompt.h"

#include "runtime/Numbers.h"

namespace framework {

void VMiniGameDialogPrompt::addInput(Ref<Input> field)
{
    input = std::move(field);
    addChild(input);
}

void VMiniGameDialogPrompt::addSubmit(Ref<Button> button)
{
    submit = std::move(button);
    addButton(submit);
}

void VMiniGameDialogPrompt::resize(double width, double height)
{
    VMiniGameDialog::resize(width, height);
    if (!input)
        return;
    input->setX(innerL());
    input->setW(innerW());
    input->setY(half(height - input->h()));
}

}
