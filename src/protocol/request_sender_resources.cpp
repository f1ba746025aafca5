/*
 * Members of RequestSender that ask for data, with NOT_BUILT() as each body. They return nothing:
 * a caller cannot get the data it asks for as a result of the call.
 */
#include "protocol/request_sender.h"

#include "base/not_built.h"

void RequestSender::requestResourceData() {
    NOT_BUILT();
}

void RequestSender::requestMapData() {
    NOT_BUILT();
}

void RequestSender::requestSkillData() {
    NOT_BUILT();
}

void RequestSender::requestItemData() {
    NOT_BUILT();
}

void RequestSender::requestMapTemplateData() {
    NOT_BUILT();
}

void RequestSender::requestMapTemplate(int) {
    NOT_BUILT();
}

// The list of ids comes by pointer and may thus be null, unlike the list of names in
// requestImageSource, which is a reference.
void RequestSender::requestResource(ResourceStep, const std::vector<int>*) {
    NOT_BUILT();
}

void RequestSender::requestImageSource(const std::vector<std::string>&) {
    NOT_BUILT();
}

void RequestSender::requestIcon(int) {
    NOT_BUILT();
}

void RequestSender::requestBackgroundImage(int) {
    NOT_BUILT();
}

void RequestSender::requestMonsterTemplate(int) {
    NOT_BUILT();
}

void RequestSender::requestEffectTemplate(int) {
    NOT_BUILT();
}

void RequestSender::requestPartData(int) {
    NOT_BUILT();
}

void RequestSender::requestIdRecord(int) {
    NOT_BUILT();
}

void RequestSender::requestImageByName(const std::string&) {
    NOT_BUILT();
}
