#include "shop/ui/InternetChecker.h"
#include "assets/Template.h"
#include "services/sdk/OstrelKit.h"
#include "ui/Canvas.h"

void InternetChecker::Describe(Description& checker) {
    checker.Required<&InternetChecker::_canvasGroup, &InternetChecker::_loaderAnimation, &InternetChecker::_target>();
    checker.Fields<&InternetChecker::OnEnabledEvent>();
    checker.Operations<&InternetChecker::Check, &InternetChecker::OnRVLoadedEvent>();
}

bool InternetChecker::HasNothingToWaitFor() const {
    return !_target->Object().IsActive() || OstrelKit::IsRewardedVideoAvailable();
}

void InternetChecker::Check() { OnRVLoadedEvent(HasNothingToWaitFor()); }

// The publisher doesn't tell when an ad has come.
void InternetChecker::OnFrame() {
    if (_canvasGroup->blocksInput == HasNothingToWaitFor()) Check();
}

void InternetChecker::OnRVLoadedEvent(bool isLoaded) {
    _loaderAnimation->SetActive(!isLoaded);
    OnEnabledEvent.Raise(isLoaded);
    _canvasGroup->alpha = isLoaded ? 0 : 1;
    _canvasGroup->blocksInput = !isLoaded;
    _target->GetOrAdd<CanvasGroup>().blocksInput = isLoaded;
}
