#include "shop/ui/InternetChecker.h"
#include "services/sdk/OstrelKit.h"
#include "ui/Canvas.h"

void InternetChecker::Describe(Description& checker) {
    checker.Required<&InternetChecker::_canvasGroup, &InternetChecker::_loaderAnimation, &InternetChecker::_target>();
    checker.Fields<&InternetChecker::OnEnabledEvent>();
    checker.Operations<&InternetChecker::Check, &InternetChecker::OnRVLoadedEvent>();
}

void InternetChecker::OnWake() { OstrelKit::SubscribeOnRewardedVideoLoaded<&InternetChecker::OnRVLoadedEvent>(this); }

void InternetChecker::Check() { OnRVLoadedEvent(OstrelKit::IsRewardedVideoAvailable()); }

void InternetChecker::OnRVLoadedEvent(bool isLoaded) {
    _loaderAnimation->SetActive(!isLoaded);
    OnEnabledEvent.Raise(isLoaded);
    _canvasGroup->alpha = isLoaded ? 0 : 1;
    _canvasGroup->blocksInput = !isLoaded;
    _target->GetOrAdd<CanvasGroup>().blocksInput = isLoaded;
}
