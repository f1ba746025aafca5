/*
 * Member functions that take a link, a message or both, each with NOT_BUILT() as its whole body,
 * so no lock is taken and no queue or socket is touched here.
 */
#include "net/server_connection.h"

#include "base/not_built.h"

void ServerConnection::runConnect(LinkPtr, std::string, int) {
    NOT_BUILT();
}

void ServerConnection::openSocket(const LinkPtr&, const std::string&, int) {
    NOT_BUILT();
}

void ServerConnection::senderLoop(LinkPtr) {
    NOT_BUILT();
}

void ServerConnection::readerLoop(LinkPtr) {
    NOT_BUILT();
}

void ServerConnection::sendFrame(Link&, Message&) {
    NOT_BUILT();
}

MessagePtr ServerConnection::readFrame(Link&) {
    NOT_BUILT();
}

void ServerConnection::handleKeyReply(Link&, Message&) {
    NOT_BUILT();
}

void ServerConnection::enqueue(MessagePtr) {
    NOT_BUILT();
}

void ServerConnection::deliverReceived(MessagePtr) {
    NOT_BUILT();
}

void ServerConnection::closeConnection(Link&) {
    NOT_BUILT();
}
