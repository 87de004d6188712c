"""Answers as the push services of phone makers do, and prints its port and then every request as JSON.

Phones choose their answer by their token: "refused" and "slow" ones are what they say. The first request for a
"returned" one is handed back unread, over a connection that takes no more. The one for a "last" phone is answered,
but the connection takes no more either.
"""

import json
import socket
import ssl
import sys
import threading
from urllib.parse import urlsplit

from h2.config import H2Configuration
from h2.connection import H2Connection
from h2.events import DataReceived, RequestReceived, StreamEnded
from hyperframe.frame import GoAwayFrame

APNS_REFUSAL = 400, {"reason": "BadDeviceToken"}
FCM_REFUSAL = 404, {"error": {"code": 404, "status": "NOT_FOUND", "message": "Requested entity was not found."}}
EXPIRATION_TIME = 4102444800
returned = set()


def answer(path, body):
    if path == "/pushtoken/api/v1/push_tokens":
        apns = {"access_token": "apns-token", "expiration_time": EXPIRATION_TIME}
        fcm = {"access_token": "fcm-token", "expiration_time": str(EXPIRATION_TIME)}
        return 200, {"tokens": {"apns": apns, "fcm": fcm}}
    if path == "/token":
        return 200, {"access_token": "custom-fcm-token", "expires_in": 3599, "token_type": "Bearer"}
    if path == "/refused-token":
        return 400, {"error": "invalid_grant"}
    is_apns = path.startswith("/3/device/")
    device = path.rsplit("/", 1)[1] if is_apns else json.loads(body)["message"]["token"]
    if device.startswith("slow"):
        return None
    if device.startswith("refused"):
        return APNS_REFUSAL if is_apns else FCM_REFUSAL
    return 200, {}


def serve(plain_client, client_port):
    client = context.wrap_socket(plain_client, server_side=True)
    connection = H2Connection(H2Configuration(client_side=False, header_encoding="utf-8"))
    connection.initiate_connection()
    client.sendall(connection.data_to_send())
    requests = {}
    while data := client.recv(65536):
        for event in connection.receive_data(data):
            if isinstance(event, RequestReceived):
                headers = dict(event.headers) | {"weight": event.priority_updated.weight}
                requests[event.stream_id] = headers, bytearray()
            elif isinstance(event, DataReceived):
                requests[event.stream_id][1].extend(event.data)
                connection.acknowledge_received_data(event.flow_controlled_length, event.stream_id)
            elif isinstance(event, StreamEnded):
                if requests[event.stream_id][0][":path"].endswith("/last"):
                    # The library's own way would end the answers, too.
                    client.sendall(GoAwayFrame(0, last_stream_id=event.stream_id).serialize())
                respond(connection, client_port, event.stream_id, *requests.pop(event.stream_id))
        client.sendall(connection.data_to_send())


def respond(connection, client_port, stream_id, headers, body):
    url = urlsplit(headers[":path"])
    request = {"connection": client_port, "path": url.path, "query": url.query, "headers": headers, "body": body.decode()}
    print(json.dumps(request), flush=True)
    if url.path.endswith("/returned") and url.path not in returned:
        returned.add(url.path)
        connection.close_connection(last_stream_id=0)
        return
    response = answer(url.path, body)
    if response:
        connection.send_headers(stream_id, [(":status", str(response[0]))])
        connection.send_data(stream_id, json.dumps(response[1]).encode(), end_stream=True)


def accept_clients(listener):
    while True:
        client, (_, port) = listener.accept()
        threading.Thread(target=serve, args=[client, port], daemon=True).start()


context = ssl.SSLContext(ssl.PROTOCOL_TLS_SERVER)
context.load_cert_chain(*sys.argv[1:])
context.set_alpn_protocols(["h2"])
listener = socket.create_server(("127.0.0.1", 0))
print(listener.getsockname()[1], flush=True)
threading.Thread(target=accept_clients, args=[listener], daemon=True).start()
sys.stdin.read()  # ends with the test, however that ends
